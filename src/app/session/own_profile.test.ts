import { beforeEach, expect, it } from 'vitest'
import { deferred } from '../../platform/deferred'
import { shared, usersOwn } from '../../platform/shared'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { waitOut } from '../../testing/wait_out'
import { OwnProfile } from './own_profile'
import { UserManager } from './user_manager'

const nick = () => shared(UserManager).currentUser?.nick
const profile = (nick: string) => ({ dm_error: 0, user: { id: 1001, nick } })

beforeEach(resetApp)

it('takes no profile that is older than a change, or of another user', async () => {
  const late = deferred<object>()
  const update = { USER_UPDATE_PROFILE: profile('新名字') }
  const host = fakeHost(fakeServices({ ...update, USER_INFO: () => late.promise }))
  logInAs()
  const refresh = usersOwn(OwnProfile).load(fakePage())
  await usersOwn(OwnProfile).save({ nick: '新名字' }, fakePage())
  late.resolve(profile('小星'))
  await refresh
  expect(nick()).toBe('新名字')
  host.answer(fakeServices({ USER_INFO: profile('更新的名字') }))
  await usersOwn(OwnProfile).load(fakePage())
  expect(nick()).toBe('更新的名字')
  const other = usersOwn(OwnProfile).load(fakePage())
  logInAs(fakeUser({ id: 1002, nick: '别人' }))
  await other
  expect(nick()).toBe('别人')
})

it('knows that something was emptied or ends in a blank, though the answer got lost and the service leaves that out', async () => {
  fakeHost(fakeServices({ USER_UPDATE_PROFILE: null, USER_INFO: profile('小星') }))
  logInAs()
  const save = (fields: Record<string, unknown>) => usersOwn(OwnProfile).save(fields, fakePage())
  expect(await save({ description: '', albums: [], nick: '小星 ' })).toMatchObject({ accepted: true })
  expect(await waitOut(() => save({ description: '你好' }))).toMatchObject({ accepted: false })
})

it.each([
  ['nothing', { dm_error: 0 }],
  ['nothing readable', { dm_error: 0, user: [] }],
  ['a part', profile('小星')],
])('knows the whole user after a change whose answer holds %s of them', async (_, answer) => {
  // What is reviewed first does not show yet.
  fakeHost(fakeServices({ USER_UPDATE_PROFILE: answer, USER_INFO: profile('小星') }))
  logInAs(fakeUser({ height: 170 }))
  const reply = await usersOwn(OwnProfile).save({ optype: 'add', live_cover: 'https://img/new' }, fakePage())
  const cover = { live_cover: 'https://img/new', height: 170 }
  expect([reply, shared(UserManager).currentUser]).toMatchObject([{ accepted: true, record: cover }, cover])
})
