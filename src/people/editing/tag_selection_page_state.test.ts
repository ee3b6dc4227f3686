import { beforeEach, expect, it, vi } from 'vitest'
import { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { TagSelectionPageState } from './tag_selection_page_state'

let host: FakeHost
const onSave = vi.fn()
const groups = [{ title: '音乐', data: [{ name: '民谣' }, { name: '摇滚' }] }, { title: '空' }, null]

const open = async (selected: string[], answer: unknown) => {
  host.answer(fakeServices({ USER_INFO_LIKE_LIST: answer }))
  const { navigator } = fakePage('/main')
  const page = new PageContext(navigator, navigator.push(pageRoute({ build: () => null })))
  const tags = startState(new TagSelectionPageState(page, { selected, onSave }))
  await vi.waitFor(() => expect(tags.loadTagGroups.busy).toBe(false))
  return tags
}

beforeEach(() => {
  vi.stubGlobal('window', new EventTarget())
  vi.clearAllMocks()
  resetApp()
  host = fakeHost()
  logInAs()
})

it('keeps the order of the choice, up to six, and hands it over once', async () => {
  const tags = await open(['a', 'b', 'c', 'd', 'e'], { dm_error: 0, data: groups })
  expect(tags.groups?.map(group => group.title)).toEqual(['音乐'])
  tags.addTag('民谣')
  tags.addTag('民谣')
  expect(shownToast(tags.context)).toBeUndefined()
  tags.addTag('摇滚')
  expect(shownToast(tags.context)).toBe('超过可选数量限制')
  tags.removeTag('a')
  tags.addTag('a')
  tags.saveSelection()
  tags.saveSelection()
  expect(onSave.mock.calls).toEqual([[['b', 'c', 'd', 'e', '民谣', 'a']]])
})

it.each([
  [{ dm_error: 9, error_msg: '服务繁忙' }, false, '服务繁忙 9'],
  [{ dm_error: 0 }, false, '网络请求失败，请稍后再试'],
  [null, true, undefined],
])('ends when the service refuses, and stays without an answer: %j', async (answer, stays, toast) => {
  const tags = await open(['a'], answer)
  expect([tags.context.mounted, tags.unanswered, shownToast(tags.context)]).toEqual([stays, stays, toast])
  expect(onSave).not.toHaveBeenCalled()
})
