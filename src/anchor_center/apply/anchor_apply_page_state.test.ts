import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import { newRecord } from '../../models/record'
import { AnchorApplyInfo } from '../../net/anchor/anchor_apply_info'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { waitOut } from '../../testing/wait_out'
import { AnchorApplyPageState } from './anchor_apply_page_state'

const photo = { kind: 0 as const, url: 'https://img/a' }
let host: FakeHost

beforeEach(() => {
  vi.stubGlobal('requestAnimationFrame', () => 0)
  vi.stubGlobal('cancelAnimationFrame', () => {})
  resetApp()
  logInAs()
  host = fakeHost(fakeServices({ RI_GMS_SUBMIT_ANCHOR: { dm_error: 0 } }))
})
afterEach(() => void vi.unstubAllGlobals())

const open = (step: number | null) => startState(new AnchorApplyPageState(fakePage(), step))

it.each([
  ['goes on after a step', 1, false, 2],
  ['leaves a user alone who has gone back before the answer', 1, true, 0],
])('%s', async (_, step, goesBack, shown) => {
  const page = open(step)
  const submission = page.submitMaterial(photo)
  if (goesBack) page.goBack()
  await submission
  expect(page.step).toBe(shown)
  expect(usersOwn(AnchorApplyStore).record).toMatchObject({ step: 2, anchor_photo: photo.url })
})

it('keeps what was done in a step, and sends nothing twice, for whoever goes back', async () => {
  usersOwn(AnchorApplyStore).setRecord(newRecord(AnchorApplyInfo, { mobile: '13800138000', step: 1 }))
  const page = open(1)
  page.material.item = photo
  await page.submitMaterial(photo)
  Object.assign(page.identity, { name: '林晓雨', idNumber: '110101199003078515' })
  for (let step = 2; step > 0; step--) page.goBack()
  expect(page.phone.isComplete).toBe(true)
  await page.phone.submit()
  if (page.material.item) await page.submitMaterial(page.material.item)
  expect([page.step, page.identity.name]).toEqual([2, '林晓雨'])
  expect(host.paramsOf('RI_GMS_SUBMIT_ANCHOR')).toMatchObject([{ step: 2 }])
})

it('has handed in a step though the answer got lost', async () => {
  const data = { uid: '1001', step: '2', anchor_photo: photo.url }
  const services = { RI_GMS_SUBMIT_ANCHOR: null, RI_GMS_GET_ANCHOR: { dm_error: 0, data } }
  host.answer(fakeServices(services))
  const page = open(1)
  await waitOut(() => page.submitMaterial({ kind: 0, url: 'https://img/b' }))
  expect([page.step, shownToast(page.context)]).toEqual([1, '网络请求失败，请稍后再试'])
  await page.submitMaterial(photo)
  expect(page.step).toBe(2)
})

it('takes a second tap on a step for the first one', async () => {
  const page = open(0)
  page.showMaterial()
  page.showMaterial()
  expect(page.step).toBe(1)
  for (let tap = 1; tap <= 2; tap++) await page.submitMaterial(photo)
  expect([page.step, host.paramsOf('RI_GMS_SUBMIT_ANCHOR')]).toMatchObject([2, [{ step: 2 }]])
})

it.each([
  ['who has not agreed', { agreed: false }, '请先同意直播服务协议'],
  ['without the number of a guild', { guildId: '' }, '请输入正确的公会ID'],
  ['with the number of none', { guildId: '13' }, '请输入正确的公会ID'],
])('takes nobody to a guild %s', async (_, fields, text) => {
  const page = Object.assign(open(null), { guildId: '77', ...fields })
  page.applyToGuild()
  await vi.waitFor(() => expect(page.isChoosing).toBe(false))
  expect([shownToast(page.context), page.step, host.paramsOf('RI_GMS_SUBMIT_ANCHOR')]).toEqual([
    text,
    null,
    [],
  ])
})

it('goes on with the guild that was chosen, also when the host does not tell its servers', async () => {
  host.answer({ 'kadu.base.bridge': { getEnvironment: () => Promise.reject(new Error('unknown')) } })
  usersOwn(AnchorApplyStore).setRecord(newRecord(AnchorApplyInfo, { guild_id: '77' }))
  const page = open(null)
  await vi.waitFor(() => expect([page.isGuild, page.guildId]).toEqual([true, '77']))
})

it('lets nobody wait for a review of what was refused', async () => {
  host.answer(fakeServices({ RI_GMS_SUBMIT_ANCHOR: { dm_error: 9, error_msg: '身份信息不符' } }))
  const page = open(2)
  await page.submitIdentity('林晓雨', '110101199003078515')
  expect([page.step, shownToast(page.context)]).toEqual([2, '身份信息不符'])
})

it('shows that the application is complete, wherever the user has gone meanwhile', async () => {
  const page = open(2)
  const submission = page.submitIdentity('林晓雨', '110101199003078515')
  page.goBack()
  await submission
  expect(page.step).toBe(3)
})

it('stays with a user who has turned away from a guild before it was taken down', async () => {
  const page = open(null)
  page.askForGuild()
  page.guildId = '77'
  page.applyToGuild()
  page.goBack()
  await vi.waitFor(() => expect(page.isChoosing).toBe(false))
  expect([page.step, page.isGuild, usersOwn(AnchorApplyStore).record.guild_id]).toEqual([null, false, '77'])
})

it('asks for no guild while the user is being taken without one', async () => {
  const page = open(null)
  page.applyAlone()
  page.askForGuild()
  await vi.waitFor(() => expect(page.step).toBe(0))
  expect([page.isGuild, host.paramsOf('RI_GMS_SUBMIT_ANCHOR')]).toEqual([
    false,
    [{ uid: 1001, guild_id: '13', step: 0 }],
  ])
})
