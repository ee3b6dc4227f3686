import { beforeEach, expect, it, vi } from 'vitest'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { pause } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { addMedia, OwnAlbum, replaceMedia } from './own_album'

const photo = (url: string): AlbumMediaItem => ({ kind: 0, url })
/** Of a service that has lost its way: nobody can see it, and an edit must not delete it. */
const oddFilm = { url: 'odd', duration: 9033.5 }
const film = { angle: 90, duration: 4000, width: 720, height: 1280, cover: 'c', url: 'v' }

let host: FakeHost
let page: PageContext
/** What the service holds. */
let kept: string[]
/** What becomes of the answers to edits and to questions. */
let isLost: boolean
let refusal: object | null
/** What the service still shows, whatever it holds: pictures are reviewed first. */
let shown: string[] | null
/** Until when edits are on their way. */
let way: Promise<unknown>

beforeEach(() => {
  resetApp()
  logInAs(fakeUser({ albums: ['old'] }))
  kept = ['a', 'b']
  isLost = false
  refusal = null
  shown = null
  way = Promise.resolve()
  page = fakePage()
  host = fakeHost(
    fakeServices({
      USER_INFO: ({ id }: { id: number }) =>
        refusal ?? {
          dm_error: 0,
          user: { ...fakeUser({ id }).raw, albums: shown ?? kept, videos: [film, oddFilm] },
        },
      USER_UPDATE_PROFILE: async ({ albums }: { albums: string[] }) => {
        await way
        kept = albums
        const user = { ...fakeUser().raw, albums: shown ?? albums, videos: [film, oddFilm] }
        return isLost ? '' : { dm_error: 0, user }
      },
    }),
  )
})

const edit = (before: string, after: string | null) =>
  usersOwn(OwnAlbum).replaceIn(false, page)(photo(before), after === null ? null : photo(after))

it('builds each edit on what the service holds, one after the other, and sends nothing that it has', async () => {
  const edits = [edit('a', null), edit('b', 'c'), edit('a', null)]
  expect(await Promise.all(edits)).toEqual([true, true, true])
  expect(host.paramsOf('USER_UPDATE_PROFILE')).toEqual([
    { optype: 'add', albums: ['b'], videos: [film, oddFilm] },
    { optype: 'add', albums: ['c'], videos: [film, oddFilm] },
  ])
})

it('keeps what the service does not show yet, for some minutes', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const album = usersOwn(OwnAlbum)
  const add = (url: string) => album.edit(false, held => addMedia(held, [photo(url)]), page)
  shown = ['a', 'b']
  await add('c')
  await edit('a', 'd')
  await add('e')
  expect(kept).toEqual(['d', 'b', 'c', 'e'])
  const seen = () =>
    album.mediaOf(fakeUser({ albums: ['b'] }), false).flatMap(item => (item.kind === 0 ? [item.url] : []))
  expect(seen()).toEqual(kept)
  vi.setSystemTime(Date.now() + 10 * 60_000)
  expect(seen()).toEqual(['b'])
  vi.useRealTimers()
})

it.each([
  ['one is still under review', ['a', 'b', 'c-large'], ['d', 'b', 'c', 'e']],
  ['the last one was reviewed first', ['a', 'b', 'd-large'], ['d', 'b', 'c', 'e']],
  ['all are there', ['d-large', 'b', 'c-large'], ['d-large', 'b', 'c-large', 'e']],
])('keeps its edits where reviewed pictures have new names, and %s', async (_, now, then) => {
  const add = (url: string) => usersOwn(OwnAlbum).edit(false, held => addMedia(held, [photo(url)]), page)
  shown = ['a', 'b']
  await add('c')
  await edit('a', 'd')
  shown = now
  await add('e')
  expect(kept).toEqual(then)
})

it.each([
  ['lie on another server', (name: string) => `https://img/${name}`],
  ['get another name', (name: string) => `https://up/${name.replace(/^(large-)?/, 'large-')}`],
  ['are signed anew in each answer', (name: string) => `https://up/${name}?sign=${Math.random()}`],
])('has no picture twice, and deletes the right one, where saved ones %s', async (_, addressOf) => {
  const nameOf = (url: string) => url.replace(/.*\/(large-)?|\?.*/g, '')
  kept = ['a.jpg', 'b.jpg'].map(addressOf)
  const answer = () => ({ dm_error: 0, user: { ...fakeUser().raw, albums: kept } })
  const save = ({ albums }: { albums: string[] }) => {
    kept = albums.map(nameOf).map(addressOf)
    return answer()
  }
  host.answer(fakeServices({ USER_INFO: answer, USER_UPDATE_PROFILE: save }))
  for (const url of ['https://up/c.jpg', 'https://up/d.jpg'])
    await usersOwn(OwnAlbum).edit(false, held => addMedia(held, [photo(url)]), page)
  await edit(addressOf('a.jpg'), null)
  expect(kept.map(nameOf)).toEqual(['b.jpg', 'c.jpg', 'd.jpg'])
})

it('saves nothing over an album that it does not know', async () => {
  refusal = { dm_error: 7, error_msg: '服务繁忙' }
  expect(await edit('a', null)).toBe(false)
  expect([host.paramsOf('USER_UPDATE_PROFILE'), shownToast(page)]).toEqual([[], '服务繁忙'])
})

it('counts an edit as done whose answer got lost', async () => {
  isLost = true
  expect([await edit('b', 'c'), kept, shownToast(page)]).toEqual([true, ['a', 'c'], undefined])
})

it("saves nothing into the next user's album, and tells them nothing", async () => {
  let arrive = () => {}
  way = new Promise<void>(resolve => {
    arrive = resolve
  })
  const edits = [edit('a', null), edit('b', null)]
  await Promise.resolve()
  logInAs(fakeUser({ id: 1002 }))
  arrive()
  expect(await Promise.race([...edits, pause(10)])).toBe(undefined)
  expect([host.paramsOf('USER_UPDATE_PROFILE').length <= 1, shownToast(page)]).toEqual([true, undefined])
})

it('puts a picture last whose place has gone', () => {
  expect(replaceMedia([photo('a')], photo('b'), photo('c'))).toEqual([photo('a'), photo('c')])
  expect(replaceMedia([photo('a')], photo('b'), null)).toEqual([photo('a')])
})
