import { beforeEach, expect, it } from 'vitest'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownActions, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { ProfileMenuState } from './profile_menu_state'

let host: FakeHost

beforeEach(() => {
  resetApp()
  host = fakeHost()
  logInAs()
})

it.each([
  ['blacklist', '取消拉黑', 'USER_DELBLACK', '取消拉黑成功'],
  ['mutual', '取消拉黑', 'USER_DELBLACK', '取消拉黑成功'],
  ['null', '拉黑', 'USER_BLACK', '拉黑成功'],
])('offers for a user who counts as "%s" to %s', async (stat, label, service, told) => {
  host.answer(
    fakeServices({ USER_BLACKSTAT: { dm_error: 0, user: [{ uid: 7, stat }] }, [service]: { dm_error: 0 } }),
  )
  const menu = startState(new ProfileMenuState(fakePage(), 7))
  void menu.showMoreMenu()
  await menu.showMoreMenu()
  await new Promise(done => setTimeout(done))
  expect(host.paramsOf('USER_BLACKSTAT')).toEqual([{ ids: '7', uid: 1001 }])
  expect(shownActions(menu.context).labels).toEqual([label, '举报'])
  shownActions(menu.context).choose(label)
  await new Promise(done => setTimeout(done))
  expect(host.paramsOf(service)).toEqual([{ id: [7] }])
  expect(shownToast(menu.context)).toBe(told)
})

it('opens no menu without an answer, and reports with a reason', async () => {
  const menu = startState(new ProfileMenuState(fakePage(), 7))
  await menu.showMoreMenu()
  expect([shownToast(menu.context), shownActions(menu.context).labels]).toEqual(['服务异常', []])
  host.answer(fakeServices({ USER_REPORT: { dm_error: 0 } }))
  menu.showReportReasons()
  expect(shownActions(menu.context).labels).toEqual(['侮辱谩骂', '语言低俗', '涉黄恐怖', '其他'])
  shownActions(menu.context).choose('语言低俗')
  await new Promise(done => setTimeout(done))
  expect(host.paramsOf('USER_REPORT')).toEqual([
    { uid: 1001, type: 3, report_uid: 7, data: { content: '语言低俗' } },
  ])
  expect(shownToast(menu.context)).toBe('感谢您的举报，我们会尽快做出处理')
  host.answer(fakeServices({ USER_REPORT: { dm_error: 5, error_msg: '举报太频繁' } }))
  menu.showReportReasons()
  shownActions(menu.context).choose('其他')
  await new Promise(done => setTimeout(done))
  expect(shownToast(menu.context)).toBe('举报太频繁')
})
