import { present, unreadItems } from './record'
import type { UserInfoModel, VideoInfoModel } from './user_info_model'

/** A picture or a video of a user's album. */
export type AlbumMediaItem = AlbumPicture | AlbumVideo

export interface AlbumPicture {
  kind: 0
  url: string
}

export interface AlbumVideo {
  kind: 1
  video: VideoInfoModel
}

/** What everybody may see of a user: the videos, then the pictures. */
export function publicMediaOf({ videos, albums }: UserInfoModel): AlbumMediaItem[] {
  return mediaOf(videos, albums)
}

/** What a broadcaster keeps for close friends, in the same order. */
export function privateMediaOf({ private_videos, private_albums }: UserInfoModel): AlbumMediaItem[] {
  return mediaOf(private_videos, private_albums)
}

function mediaOf(videos: UserInfoModel['videos'], pictures: UserInfoModel['albums']): AlbumMediaItem[] {
  return [
    ...present(videos).map(video => ({ kind: 1, video }) as const),
    ...present(pictures)
      .filter(url => url !== '')
      .map(url => ({ kind: 0, url }) as const),
  ]
}

/**
 * What an album holds that could not be read, as it came. Nobody sees it, so whoever saves the album as a whole must send
 * it along.
 */
export function unreadMediaOf({ raw, ...user }: UserInfoModel, isPrivate: boolean) {
  const [pictures, videos] = isPrivate
    ? (['private_albums', 'private_videos'] as const)
    : (['albums', 'videos'] as const)
  return {
    pictures: unreadItems(user[pictures], raw[pictures]),
    videos: unreadItems(user[videos], raw[videos]),
  }
}

/** The picture that an item is shown by in a grid. */
export function coverOfMedia(item: AlbumMediaItem): string | null {
  return item.kind === 0 ? item.url : item.video.cover
}
