import { compareStructural, observable } from 'mobx'
import {
  type AlbumMediaItem,
  privateMediaOf,
  publicMediaOf,
  unreadMediaOf,
} from '../../models/album_media_item'
import type { JsonObject } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import type { PageContext } from '../../platform/pages/page_state'
import { UsersOwn, usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { OwnProfile } from './own_profile'

export type Media = readonly AlbumMediaItem[]

/** Something in an own album is gone, or has another in its place. */
export class OwnMediaChangedEvent {
  constructor(
    readonly before: AlbumMediaItem,
    readonly after: AlbumMediaItem | null,
  ) {}
}

/** So long, in milliseconds, a service may not show what was saved: pictures are reviewed first, and its copies lag. */
const REVIEW = 5 * 60_000

/** What this phone has made of an album. */
interface Saved {
  media: Media
  /** The files of all that was in there, also of what is gone. */
  known: ReadonlySet<string | undefined>
  at: number
}

/**
 * The albums of the current user: the one that everybody sees, and the one for close friends. Each is saved as a whole,
 * so every edit begins with what the service holds and what was saved lately, and one follows the other.
 */
export class OwnAlbum extends UsersOwn {
  readonly #profile = usersOwn(OwnProfile)
  /** By whether it is the one for close friends. */
  readonly #saved = observable.map<boolean, Saved>({}, { deep: false })

  /** An album as it was saved lately, until the service shows as much of it, under whatever names. */
  mediaOf(user: UserInfoModel, isPrivate: boolean): Media {
    const shown = isPrivate ? privateMediaOf(user) : publicMediaOf(user)
    const saved = this.#savedLately(isPrivate)
    if (!saved) return shown
    const isNew = (item: AlbumMediaItem) => !saved.known.has(fileOf(item))
    const held = shown.filter(item => isNew(item) || placeOf(item, saved.media) >= 0)
    const media = shown.some(isNew) && held.length >= saved.media.length ? held : saved.media
    return media.toSorted((one, other) => other.kind - one.kind)
  }

  #savedLately(isPrivate: boolean): Saved | undefined {
    const saved = this.#saved.get(isPrivate)
    return saved && Date.now() - saved.at < REVIEW ? saved : undefined
  }

  /** Gives the album as it then is, or null: the user knows why. Where nobody knows what there is, nothing is saved. */
  async edit(
    isPrivate: boolean,
    change: (held: Media) => Media,
    context: PageContext,
  ): Promise<Media | null> {
    let saved: Saved | null = null
    const reply = await this.#profile.save(user => {
      const held = this.mediaOf(user, isPrivate)
      const media = change(held)
      if (compareStructural(media, held)) return null
      const known = [...(this.#savedLately(isPrivate)?.known ?? []), ...[...held, ...media].map(fileOf)]
      saved = { media, known: new Set(known), at: Date.now() }
      return fieldsOf(media, unreadMediaOf(user, isPrivate), isPrivate)
    }, context)
    if (reply.accepted) {
      if (saved) this.#saved.set(isPrivate, saved)
      return this.mediaOf(reply.record, isPrivate)
    }
    showToast(reply.text, context)
    return null
  }

  /** For the preview of an album. */
  readonly replaceIn =
    (isPrivate: boolean, context: PageContext) =>
    async (before: AlbumMediaItem, after: AlbumMediaItem | null): Promise<boolean> =>
      !!(await this.edit(isPrivate, held => replaceMedia(held, before, after), context))
}

/** Puts another item in the place of one, or takes that away. The new one comes last where the old one has gone. */
export function replaceMedia(items: Media, before: AlbumMediaItem, after: AlbumMediaItem | null): Media {
  const place = placeOf(before, items)
  if (place < 0) return after ? [...items, after] : items
  return after ? items.with(place, after) : items.toSpliced(place, 1)
}

/** With those of the others that it does not have yet. */
export function addMedia(items: Media, others: Media): Media {
  const known = new Set(items.map(urlOf))
  return [...items, ...others.filter(item => !known.has(urlOf(item)))]
}

/** -1 where it has gone. */
export function placeOf(wanted: AlbumMediaItem, items: Media): number {
  const place = items.findIndex(item => urlOf(item) === urlOf(wanted))
  const [alike, another] = items.filter(item => fileOf(item) === fileOf(wanted))
  return place < 0 && alike && !another ? items.indexOf(alike) : place
}

const urlOf = (item: AlbumMediaItem) => (item.kind === 0 ? item.url : item.video.url)

/** A file keeps its path where a service moves it to another server, or signs its address anew in each answer. */
const fileOf = (item: AlbumMediaItem) => urlOf(item)?.replace(/^\w+:\/\/[^/]*|[?#].*/g, '')

/** `unread`: what nobody sees here, but the service holds. */
function fieldsOf(items: Media, unread: ReturnType<typeof unreadMediaOf>, isPrivate: boolean): JsonObject {
  const seen = items.flatMap(item => (item.kind === 0 ? [item.url] : []))
  const films = items.flatMap(item => {
    if (item.kind === 0) return []
    const { angle, duration, width, height, cover, url } = item.video
    return [{ angle, duration, width, height, cover, url }]
  })
  const [pictures, videos] = [
    [...seen, ...unread.pictures],
    [...films, ...unread.videos],
  ]
  return isPrivate
    ? { optype: 'add', private_albums: pictures, private_videos: videos }
    : { optype: 'add', albums: pictures, videos }
}
