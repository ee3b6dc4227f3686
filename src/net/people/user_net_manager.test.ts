import { expect, it } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { ReportType, UserNetManager } from './user_net_manager'

it('sends the reason of a report, and the live only from a room', async () => {
  const host = fakeHost()
  const page = fakePage()
  const report = { uid: 1, reportUid: 7, content: '其他', liveId: 'live' }
  await UserNetManager.reportUser({ ...report, type: ReportType.room }, page)
  await UserNetManager.reportUser({ ...report, type: ReportType.room, liveId: '' }, page)
  await UserNetManager.reportUser({ ...report, type: ReportType.profile }, page)
  const sent = { uid: 1, report_uid: 7, data: { content: '其他' } }
  expect(host.paramsOf('USER_REPORT')).toEqual([
    { ...sent, type: 1, live_id: 'live' },
    { ...sent, type: 1 },
    { ...sent, type: 3 },
  ])
})

it('takes an answer without the user for none', async () => {
  fakeHost(fakeServices({ USER_INFO: { dm_error: 0 } }))
  expect(await UserNetManager.loadUserInfo(7, fakePage())).toMatchObject({ accepted: false, answered: false })
})

it.each([
  [{ dm_error: 0, data: [{ pos: 100 }] }, { pos: 100 }],
  [{ dm_error: 0, data: [] }, null],
  [{ dm_error: 0 }, null],
  [{ dm_error: 1, data: [{ pos: 100 }] }, null],
])('finds the invitation in %j', async (answer, banner) => {
  fakeHost(fakeServices({ USER_INVITE_SWITCH: answer }))
  const found = await UserNetManager.loadInviteBanner()
  expect(found && { pos: found.pos }).toEqual(banner)
})
