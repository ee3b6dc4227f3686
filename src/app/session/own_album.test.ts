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

it('keeps what the service does not show yet, for some minutes, and what another phone has added', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const album = usersOwn(OwnAlbum)
  const add = (url: string) => album.edit(false, held => addMedia(held, [photo(url)]), page)
  shown = ['a', 'b']
  await add('c')
  await edit('a', 'd')
  shown = ['a', 'b', 'other']
  await add('e')
  expect(kept).toEqual(['d', 'b', 'c', 'other', 'e'])
  const user = fakeUser({ albums: ['b'] })
  const seen = () => album.mediaOf(user, false).flatMap(item => (item.kind === 0 ? [item.url] : []))
  expect(seen()).toEqual(kept)
  vi.setSystemTime(Date.now() + 10 * 60_000)
  expect(seen()).toEqual(['b'])
  vi.useRealTimers()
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
