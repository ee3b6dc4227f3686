/*
 * Tests the state of the profile editing page against a fake host, without rendering any view.
 * Each test sets the service answers, opens a page, acts through the state or through the props of
 * the view it put on top, and then looks at the parameters that reached the service. The page and
 * the host are shared variables that are made anew for each test. Since answers can be deferred
 * promises, a test decides what happens between a request and its reply.
 */
import type { ReactElement } from 'react'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { PageValues } from '../../app/router/pages'
import { UserManager } from '../../app/session/user_manager'
import { deferred } from '../../platform/deferred'
import { PageContext } from '../../platform/pages/page_state'
import { pageRoute, type Route } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { waitOut } from '../../testing/wait_out'
import type { WheelProps } from '../../ui/pickers/wheel'
import type { ProfileEdits } from './profile_edit_model'
import { ProfileEditPageState } from './profile_edit_page_state'
import { nickField, type ProfileField, personalFields } from './profile_fields'
import type { TextInputOptions } from './text_input_sheet_state'

let host: FakeHost
let page: ProfileEditPageState
const onSaved = vi.fn()

const profile = {
  id: 1001,
  nick: '小星',
  description: '你好',
  birth: '1999-09-09',
  gender: 1,
  like_tags: ['a', 'b'],
}
const saved = () => host.paramsOf('USER_UPDATE_PROFILE')
/**
 * Given answers replace the defaults by name, so a test names only what differs, and a bare
 * answer() puts all defaults back.
 */
const answer = (answers: Record<string, unknown> = {}) =>
  host.answer(
    fakeServices({
      USER_INFO: { dm_error: 0, user: profile },
      // Echoes the name that was sent, as a service that has stored it would; without one, the
      // name stays as it was.
      USER_UPDATE_PROFILE: ({ nick = '小星' }) => ({ dm_error: 0, user: { ...profile, nick } }),
      USER_INFO_LIKE_SET: { dm_error: 0 },
      ...answers,
    }),
  )
/**
 * The page is assigned before the waiting begins, so a test that holds the profile back can skip
 * the await and use the page at once.
 */
const open = () => {
  const { navigator } = fakePage('/main')
  const context = new PageContext(navigator, navigator.push(pageRoute({ build: () => null })))
  page = startState(new ProfileEditPageState(context, { uid: 1001, enter: '2', onSaved }))
  return vi.waitFor(() => expect(page.loadProfile.busy).toBe(false))
}
/** What the view on top was opened with. */
const topProps = <Props>() => {
  // Builds the element of the top route without rendering it and reads its props, which lets a
  // test call the callbacks a sheet would call. The type is the caller's word and is not checked.
  const route = page.context.navigator.top as Route
  return (route.options.build(route) as ReactElement<Props>).props
}

beforeEach(() => {
  // A bare EventTarget is enough for the page to listen for "online" and for a test to dispatch
  // it.
  vi.stubGlobal('window', new EventTarget())
  vi.clearAllMocks()
  resetApp()
  fakePages('tagSelection')
  host = fakeHost()
  answer()
  logInAs()
})
afterEach(() => {
  page.end()
  vi.unstubAllGlobals()
})

// Before the profile has come, saving sends nothing and the tag selection does not open, so the
// top route is still the page's own. The height of 170 written meanwhile outlives the load, since
// edits are kept apart from the loaded record, and is sent because 160 was loaded.
it('saves nothing before the profile is there', async () => {
  const late = deferred<object>()
  answer({ USER_INFO: () => late.promise })
  void open()
  await page.saveProfile()
  page.openTagSelection()
  expect([saved(), page.context.navigator.top]).toEqual([[], page.context.route])
  page.model.edit({ height: 170 })
  late.resolve({ dm_error: 0, user: { ...profile, height: 160 } })
  await vi.waitFor(() => expect(page.isLoaded).toBe(true))
  await page.saveProfile()
  expect(saved()).toEqual([{ optype: 'add', description: '你好', height: 170 }])
})

// Each row gives the edits and what they add to the optype and signature that go out in any case.
// The blank name is an ideographic space, which trim() removes, and a name may not be emptied.
// Gender 0 must pass although it is falsy: its text "0" is not blank.
it.each<[string, ProfileEdits, object]>([
  ['nothing', {}, {}],
  ['what is as it was', { nick: '小星', gender: 1, birth: '1999-09-09' }, {}],
  ['a name of blanks', { nick: '\u3000' }, {}],
  ['an empty signature', { description: '' }, { description: '' }],
  ['a woman', { gender: 0 }, { gender: 0 }],
  [
    'the rest',
    { location: '北京市', portrait: 'https://img/2' },
    { location: '北京市', portrait: 'https://img/2' },
  ],
])('sends only what has changed: %s', async (_, edits, expected) => {
  await open()
  page.model.edit(edits)
  expect(page.model.buildUpdateParams(fakeUser(profile))).toEqual({
    optype: 'add',
    description: '你好',
    ...expected,
  })
})

// The extra field is pushed into the very array that canBeEmptied searches, hence the cast away
// from readonly, and popped again for the tests that follow.
it('lets the user take back what they have written in any field that may be empty', async () => {
  const hometown = { name: 'hometown', label: '家乡', text: { maxLength: 10, allowEmpty: true } } as const
  const fields = personalFields as ProfileField[]
  fields.push(hometown)
  await open()
  page.editField(hometown)
  topProps<TextInputOptions>().onConfirm('')
  expect(page.model.buildUpdateParams(fakeUser({ hometown: '成都' }))).toMatchObject({ hometown: '' })
  fields.pop()
})

// The first request carries the name alone, sent when the sheet is confirmed; the second comes
// from the whole save. After both failures the name is still on the page and onSaved has not been
// called. The two calls in a row at the end make one request, which brings the total to 3.
it.each([
  [{ dm_error: 5, error_msg: '内容违规' }, '内容违规'],
  [null, '网络请求失败，请稍后再试'],
])('keeps the page and everything on it when a save fails: %j', async (failure, toast) => {
  await open()
  answer({ USER_UPDATE_PROFILE: failure })
  if (!failure) vi.stubGlobal('navigator', { onLine: false })
  page.editField(nickField)
  topProps<TextInputOptions>().onConfirm('新名字')
  await vi.waitFor(() => expect(shownToast(page.context)).toBe(toast))
  await page.saveProfile()
  expect(saved()).toEqual([{ nick: '新名字' }, { optype: 'add', nick: '新名字', description: '你好' }])
  expect([page.context.mounted, page.model.user.nick, onSaved.mock.calls]).toEqual([true, '新名字', []])
  answer()
  void page.saveProfile()
  await page.saveProfile()
  await vi.waitFor(() => expect(page.context.mounted).toBe(false))
  expect([shared(UserManager).currentUser?.nick, onSaved.mock.calls.length, saved().length]).toEqual([
    '新名字',
    1,
    3,
  ])
})

// The name 小星 equals the loaded one but not the 别名 held by now, so it is sent; the height changed
// elsewhere was not edited here and is left out. The unreadable tag goes along with each choice.
// The unanswered tag save leaves savedTags null, so even the tags first loaded, a and b, are sent
// again.
it('takes nothing back that was changed elsewhere or cannot be read, and saves also what was so when the page came', async () => {
  answer({ USER_INFO: { dm_error: 0, user: { ...profile, like_tags: ['a', { name: 'x' }, 'b'] } } })
  await open()
  const held = { ...profile, height: 170, nick: '别名', description: '在别处写的' }
  answer({ USER_INFO: { dm_error: 0, user: held }, USER_INFO_LIKE_SET: null })
  page.model.tags = ['c']
  page.model.edit({ nick: '小星' })
  await waitOut(page.saveProfile)
  expect(saved()).toEqual([{ optype: 'add', nick: '小星', description: '在别处写的' }])
  // Nobody has said what became of the other ones.
  page.model.tags = ['a', 'b']
  await waitOut(page.saveProfile)
  expect(host.paramsOf('USER_INFO_LIKE_SET')).toEqual([
    { selected: ['c', { name: 'x' }] },
    { selected: ['a', 'b', { name: 'x' }] },
  ])
})

// 硕士 is row 4, and choosing row 3 gives 本科. A height of 0 matches no row, so the wheel begins at
// its start row 1, 141cm; row 50 is 140 + 50 = 190.
it.each([
  ['gender', { gender: 1 }, '男', 0, { gender: 0 }],
  ['gender', { gender: 0 }, '女', 1, { gender: 1 }],
  ['education', { education: '硕士' }, '硕士', 3, { education: '本科' }],
  ['height', { height: 0 }, '141cm', 50, { height: 190 }],
])('begins the wheel of the %s at %j', async (name, edits, text, row, after) => {
  await open()
  page.model.edit(edits)
  page.editField(personalFields.find(field => field.name === name) as ProfileField)
  const { rows, index, onChanged } = topProps<WheelProps>()
  expect(rows[index]).toBe(text)
  onChanged(row)
  expect(page.model.edits).toEqual(after)
})

// In the first half the reply comes after the route has closed and the page has ended, and still
// reaches the current user. In the second, another user logs in before the tags are accepted, and
// their own tags must stay null. The one update counted belongs to the first half.
it('shows a name everywhere that was accepted after the page had gone, but not to another user', async () => {
  const late = deferred<object>()
  answer({ USER_UPDATE_PROFILE: () => late.promise })
  await open()
  void page.saveProfile()
  page.context.route.close()
  page.end()
  late.resolve({ dm_error: 0, user: { ...profile, nick: '新名字' } })
  await vi.waitFor(() => expect(shared(UserManager).currentUser?.nick).toBe('新名字'))

  const tags = deferred<object>()
  answer({ USER_INFO_LIKE_SET: () => tags.promise })
  await open()
  page.model.tags = ['c']
  void page.saveProfile()
  logInAs(fakeUser({ id: 1002 }))
  tags.resolve({ dm_error: 0 })
  // Lets pending promises settle first; otherwise the check that nothing changed would pass too
  // early.
  await new Promise(done => setTimeout(done))
  expect(shared(UserManager).currentUser).toMatchObject({ id: 1002, like_tags: null })
  expect(saved()).toHaveLength(1)
})

it('saves tags when they are chosen, and again only after a failure, which keeps nothing else back', async () => {
  await open()
  // Plays one visit to the tag selection and returns the tags it was opened with. The timer gives
  // the save that onSave begins time to finish.
  const choose = async (...tags: string[]) => {
    page.openTagSelection()
    const { selected, onSave } = topProps<PageValues['tagSelection']>()
    onSave(tags)
    page.context.navigator.top?.close()
    await new Promise(done => setTimeout(done))
    return selected
  }
  const sent = () => host.paramsOf('USER_INFO_LIKE_SET')
  // The same tags in the same order are not sent. b, a counts as a change, because the joined
  // texts are compared; it is refused once when chosen and once more by the save, while the height
  // is still accepted.
  expect(await choose('a', 'b')).toEqual(['a', 'b'])
  expect(sent()).toEqual([])
  answer({ USER_INFO_LIKE_SET: { dm_error: 5, error_msg: '内容违规' } })
  await choose('b', 'a')
  page.model.edit({ height: 170 })
  await page.saveProfile()
  expect([sent().length, saved(), page.context.mounted, shownToast(page.context)]).toEqual([
    2,
    [{ optype: 'add', description: '你好', height: 170 }],
    true,
    '内容违规',
  ])
  answer()
  expect(await choose('b')).toEqual(['b', 'a'])
  expect(shared(UserManager).currentUser?.like_tags).toEqual(['b'])
  await page.saveProfile()
  expect([sent().length, page.context.mounted]).toEqual([3, false])
})

// Seven tags are still more than the 6 that may be chosen, yet all seven are sent: the limit cuts
// only the unreadable ones added behind them.
it('takes from somebody with more tags than one may choose only the one that they take away', async () => {
  const like_tags = [...'abcdefgh']
  answer({ USER_INFO: { dm_error: 0, user: { ...profile, like_tags } } })
  await open()
  page.model.tags = like_tags.slice(1)
  await page.saveProfile()
  expect(host.paramsOf('USER_INFO_LIKE_SET')).toEqual([{ selected: [...'bcdefgh'] }])
})

// The local picture shows at once, but a save during the upload returns without a request. Only
// the finished upload gives the address that goes out as portrait.
it('uploads a new face first, and saves no profile without it', async () => {
  const upload = deferred<string>()
  const file = { path: '/a/cat.GIF', url: 'blob:cat', size: 500 }
  host.answer({ 'lvlive.media': { pick: file }, norta_uploader: { upload: () => upload.promise } })
  await open()
  void page.changeAvatar('gallery')
  await vi.waitFor(() => expect(page.isUploading).toBe(true))
  await page.saveProfile()
  expect([page.newPortrait, saved()]).toEqual(['blob:cat', []])
  upload.resolve('https://img/new')
  await vi.waitFor(() => expect(page.isUploading).toBe(false))
  await page.saveProfile()
  expect(saved()).toMatchObject([{ portrait: 'https://img/new' }])
})

// A refusal closes the page with the text and code in a toast; no answer at all keeps it open
// without one. The "online" event then loads the profile only for the page that is still waiting.
it.each([
  [{ dm_error: 5, error_msg: '服务繁忙' }, false, '服务繁忙 5'],
  [null, true, undefined],
])(
  'ends when the profile is refused, and waits for the network without an answer: %j',
  async (failure, stays, toast) => {
    answer({ USER_INFO: failure })
    await open()
    expect([page.context.mounted, page.unanswered, shownToast(page.context)]).toEqual([stays, stays, toast])
    expect(page.isBusy).toBe(false)
    answer()
    window.dispatchEvent(new Event('online'))
    await vi.waitFor(() => expect(page.isLoaded).toBe(stays))
  },
)
