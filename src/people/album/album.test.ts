import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { OwnAlbum } from '../../app/session/own_album'
import { UserManager } from '../../app/session/user_manager'
import type { AlbumMediaItem } from '../../models/album_media_item'
import type { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { shared, usersOwn } from '../../platform/shared'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { MediaPreviewPageState } from './media_preview_page_state'
import { UploadCardState } from './upload_card_state'

const film = { angle: 90, duration: 4000, width: 720, height: 1280, cover: 'c', url: 'v' }
const album = { videos: [film], albums: ['a', 'b'] }
const photo = (url: string): AlbumMediaItem => ({ kind: 0, url })
const urls = (items: readonly AlbumMediaItem[] | null) =>
  items?.map(item => (item.kind === 0 ? item.url : item.video.url))

let page: PageContext
let host: ReturnType<typeof fakeHost>
/** What the next publishing is answered with; the album that was sent otherwise. */
let answer: object | null
/** What the service holds. */
let kept: object

beforeEach(() => {
  resetApp()
  logInAs()
  vi.useFakeTimers()
  answer = null
  kept = album
  host = fakeHost({
    ...fakeServices({
      USER_INFO: () => ({ dm_error: 0, user: { ...fakeUser().raw, ...kept } }),
      USER_UPDATE_PROFILE: (fields: object) => {
        if (answer) return answer
        kept = { ...kept, ...fields }
        return { dm_error: 0, user: { ...fakeUser().raw, ...kept } }
      },
    }),
    'lvlive.media': { pick: { path: '/p.png', url: 'p' }, save: { path: '/n.jpg' } },
    norta_uploader: { upload: 'new' },
  })
  page = fakePage()
  page.navigator.push(pageRoute({ name: 'below', build: () => null }))
})
afterEach(() => void vi.useRealTimers())

const sent = () => host.paramsOf('USER_UPDATE_PROFILE')

/** Waits for the crop, and takes it as it is. */
async function crop() {
  await vi.advanceTimersByTimeAsync(0)
  page.navigator.top?.close('data:image/jpeg;base64,QUJD')
  await vi.advanceTimersByTimeAsync(0)
}

function preview(index: number) {
  const items = [photo('a'), photo('b'), { kind: 1, video: film } as const]
  const save = usersOwn(OwnAlbum).replaceIn(false, page)
  return { state: startState(new MediaPreviewPageState(page, { items, index, save })), items }
}

test('What the owner deletes is gone everywhere; the last one takes the page with it', async () => {
  const { state, items } = preview(2)
  await state.deleteItem()
  expect(sent()).toEqual([{ optype: 'add', albums: ['a', 'b'], videos: [] }])
  expect(shared(UserManager).currentUser?.videos).toEqual([])
  expect(items).toHaveLength(3)
  state.pager.setCount(2)
  await state.deleteItem()
  await state.deleteItem()
  expect(page.mounted).toBe(false)
})

test('A picture is replaced where the owner began, though the pages were turned meanwhile', async () => {
  const { state } = preview(2)
  const replaced = state.replaceItem('gallery')
  state.showPage(0)
  await state.deleteItem()
  await crop()
  await replaced
  expect(urls(state.items)).toEqual(['a', 'b', 'new'])
  expect(sent()).toEqual([{ optype: 'add', albums: ['new', 'a', 'b'], videos: [] }])
})

test('Whoever has turned the pages goes on seeing the same picture when another one is gone', async () => {
  const { state, items } = preview(0)
  const deleted = state.deleteItem()
  state.pager.jumpTo(1)
  state.showPage(1)
  await deleted
  expect(state.items[state.pager.page]).toEqual(items[1])
  expect(state.currentIndex).toBe(0)
})

test('A preview that is opened while a picture is being deleted loses it, too', async () => {
  const deleted = preview(0).state.deleteItem()
  const { state } = preview(1)
  await deleted
  expect([urls(state.items), state.pager.page]).toEqual([['b', 'v'], 0])
})

test('What the service refuses stays as it is', async () => {
  answer = { dm_error: 5, error_msg: '服务繁忙' }
  const { state } = preview(0)
  await state.deleteItem()
  expect(urls(state.items)).toEqual(['a', 'b', 'v'])
  expect(shownToast(page)).toBe('服务繁忙')
})

async function panel() {
  const onPublished = vi.fn()
  const state = startState(new UploadCardState(page, onPublished))
  await vi.advanceTimersByTimeAsync(0)
  return { state, onPublished }
}

test('An album that was not changed is not published again', async () => {
  const { state, onPublished } = await panel()
  expect(urls(state.media)).toEqual(['v', 'a', 'b'])
  await state.publish()
  expect(page.mounted).toBe(false)
  expect(sent()).toEqual([])
  expect(onPublished).not.toHaveBeenCalled()
  expect(shownToast(page)).toBeUndefined()
})

test('A new picture comes last and is published once, however often that is tapped', async () => {
  const { state, onPublished } = await panel()
  void state.addPicture()
  await crop()
  expect(sent()).toEqual([])
  await Promise.all([state.publish(), state.publish()])
  expect(sent()).toEqual([{ optype: 'add', albums: ['a', 'b', 'new'], videos: [film] }])
  expect(onPublished).toHaveBeenCalledTimes(1)
  expect(shownToast(page)).toBe('发布成功')
  expect(page.mounted).toBe(false)
})

test('A refused publishing keeps the panel and its pictures for another try', async () => {
  const { state, onPublished } = await panel()
  void state.addPicture()
  await crop()
  answer = { dm_error: 5, error_msg: '服务繁忙' }
  await state.publish()
  expect([shownToast(page), page.mounted, urls(state.media)?.length]).toEqual(['服务繁忙', true, 4])
  answer = null
  await state.publish()
  expect(onPublished).toHaveBeenCalledTimes(1)
})

test('What is deleted in the preview is published at once, but not a picture that nobody had seen', async () => {
  const { state } = await panel()
  void state.addPicture()
  await crop()
  const [, , b, added] = state.media ?? []
  if (!b || !added) throw new Error('A picture is missing')
  expect(await state.changeItem(added, null)).toBe(true)
  expect(sent()).toEqual([])
  expect(await state.changeItem(b, null)).toBe(true)
  expect(sent()).toEqual([{ optype: 'add', albums: ['a'], videos: [film] }])
  expect([shownToast(page), page.mounted, urls(state.media)]).toEqual(['删除成功', true, ['v', 'a']])
  answer = { dm_error: 5 }
  expect(await state.changeItem(state.media?.[1] ?? b, null)).toBe(false)
})

test('Without an album there is nothing to publish over it', async () => {
  host.answer(fakeServices({ USER_INFO: { dm_error: 7, error_msg: '用户不存在' } }))
  const { state } = await panel()
  await state.publish()
  expect([shownToast(page), page.mounted, sent()]).toEqual(['用户不存在 7', false, []])
})
