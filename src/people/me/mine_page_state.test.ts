import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import { UserManager } from '../../app/session/user_manager'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent, HomeTabChangedEvent, RefreshEvent } from '../../base/events'
import { shared, usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { MinePageState } from './mine_page_state'

let host: FakeHost
let mine: MinePageState

const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const counts = { id: 1001, num_followings: 4, num_followers: 9 }
const banner = { image: 'https://img/b', link: 'https://web' }
const answers = {
  USER_INFO: { dm_error: 0, user: { id: 1001, nick: '新名字' } },
  USER_RANK_MGET: { dm_error: 0, ranks: ['{"level":12}'] },
  USER_RELATION_NUMRELATIONS: { dm_error: 0, data: [counts] },
  PAYMENT_BALANCE: { dm_error: 0, gold_num: 3_000_000_000 },
  ROOM_LIVE_BUTTON: { dm_error: 0, button: true },
  USER_INVITE_SWITCH: { dm_error: 0, data: [{ pos: 100, ticker: [banner] }] },
  RI_GMS_GET_ANCHOR: { dm_error: 0, data: { uid: '1001', step: '2' } },
}
const answer = (other: Record<string, unknown> = {}) => host.answer(fakeServices({ ...answers, ...other }))
const asked = () => {
  const keys = host.calls.map(({ args }) => (args as { key?: string } | null)?.key).filter(Boolean)
  host.calls.length = 0
  return keys.sort()
}
const open = async () => {
  mine = startState(new MinePageState(fakePage('/main')))
  mine.context.route.part = 'mine'
  await pass(300)
}
const shown = () => [
  mine.user?.nick,
  mine.level,
  mine.followingCount,
  mine.fansCount,
  mine.balance,
  mine.isAnchor,
]
const everything = [
  'PAYMENT_BALANCE',
  'ROOM_LIVE_BUTTON',
  'USER_INFO',
  'USER_INVITE_SWITCH',
  'USER_RANK_MGET',
]

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  resetApp()
  host = fakeHost()
  answer()
  logInAs(fakeUser({ num_followings: 1, num_followers: 2 }))
})
afterEach(() => {
  mine.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('shows what it knows, keeps it when nothing comes, and loads when the network is back', async () => {
  const failing = Object.fromEntries(Object.keys(answers).map(key => [key, null]))
  answer(failing)
  await open()
  expect(shown()).toEqual(['小星', null, 1, 2, null, false])
  answer()
  window.dispatchEvent(new Event('online'))
  await pass()
  const whole = ['新名字', 12, 4, 9, 3_000_000_000, true]
  expect(shown()).toEqual(whole)
  answer({
    ...failing,
    USER_RANK_MGET: { dm_error: 0, ranks: [] },
    USER_INVITE_SWITCH: { dm_error: 0, data: [{ pos: 3, ticker: [{ ...banner, image: 'https://img/c' }] }] },
  })
  mine.loadAll()
  await pass()
  expect(shown()).toEqual(whole)
})

it('lets no banner push the menu away while somebody looks at it', async () => {
  await open()
  expect(mine.banners).toEqual([])
  AppEventBus.fire(new HomeTabChangedEvent('live'))
  await pass()
  expect(mine.banners).toEqual([banner])
})

it('loads what an event has changed', async () => {
  await open()
  asked()
  const loads = async (event: object) => {
    AppEventBus.fire(event)
    await pass()
    return asked()
  }
  const all = [...everything, 'USER_RELATION_NUMRELATIONS']
  expect(await loads(new HomeTabChangedEvent('mine'))).toEqual(all)
  expect(await loads(new RefreshEvent(RefreshEvent.mine))).toEqual(all)
  expect(await loads(new FollowChangeEvent(7, true))).toEqual(['USER_RELATION_NUMRELATIONS'])
  expect(await loads(new RefreshEvent(RefreshEvent.follow))).toEqual(['USER_RELATION_NUMRELATIONS'])
  expect(await loads(new RefreshEvent(RefreshEvent.recharged))).toEqual(['PAYMENT_BALANCE'])
  expect(await loads(new HomeTabChangedEvent('live'))).toEqual([])
})

it('counts anew when a list of people has been closed, where the user may have been in a room and risen', async () => {
  fakePages('relations')
  await open()
  asked()
  void mine.openRelation('fans')
  await pass()
  expect(asked()).toEqual([])
  mine.context.navigator.top?.close()
  await pass()
  expect(asked()).toEqual(['USER_RANK_MGET', 'USER_RELATION_NUMRELATIONS'])
})

it('asks for diamonds that it could not tell when the user comes back from another page', async () => {
  fakePages('relations')
  answer({ PAYMENT_BALANCE: null })
  await open()
  await pass(5000)
  answer()
  void mine.openRelation('fans')
  mine.context.navigator.top?.close()
  await pass()
  expect(mine.balance).toBe(3_000_000_000)
})

it.each([
  ['goes on with an application where it is', { dm_error: 0 }, answers.RI_GMS_GET_ANCHOR, 'anchorApply'],
  ['begins one for whom both services refuse', { dm_error: 403 }, { dm_error: 404 }, 'anchorApply'],
  ['leads a broadcaster to what is theirs', answers.ROOM_LIVE_BUTTON, null, 'anchorCenter'],
  ['opens none while nobody knows its step', { dm_error: 0 }, null, '/main'],
  ['opens none while nobody knows who may go live', null, answers.RI_GMS_GET_ANCHOR, '/main'],
])('%s', async (_, ROOM_LIVE_BUTTON, RI_GMS_GET_ANCHOR, opened) => {
  fakePages('anchorApply', 'anchorCenter')
  answer({ ROOM_LIVE_BUTTON: null })
  await open()
  answer({ ROOM_LIVE_BUTTON, RI_GMS_GET_ANCHOR })
  await Promise.all([mine.openBecomeAnchor(), mine.openBecomeAnchor()])
  const { navigator } = mine.context
  expect([navigator.top?.name, navigator.stack.length]).toEqual([opened, opened === '/main' ? 1 : 2])
  expect(shownToast(mine.context)).toBe(opened === '/main' ? '网络请求失败，请稍后再试' : undefined)
  const isKnown = RI_GMS_GET_ANCHOR === answers.RI_GMS_GET_ANCHOR
  if (opened === 'anchorApply') expect(usersOwn(AnchorApplyStore).record.step).toBe(isKnown ? 2 : null)
})

it('asks nothing for nobody, and gives the next user nothing of the last one', async () => {
  await open()
  const late = mine.refreshUserInfo()
  shared(UserManager).currentUser = null
  asked()
  mine.loadAll()
  await mine.loadRelationCounts()
  expect(asked()).toEqual([])
  logInAs(fakeUser({ id: 1002, nick: '别人' }))
  await late
  expect(mine.user?.nick).toBe('别人')
})
