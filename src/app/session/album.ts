import type { AlbumMediaItem } from '../../models/album_media_item'
import type { UserInfoResponse } from '../../models/user_info_model'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/page_state'
import { saveOwnProfile } from './own_profile'

/** What an album is sent as. Two albums with the same fields are the same. */
export function albumFields(items: readonly AlbumMediaItem[]) {
  const pictures = items.flatMap(item => (item.kind === 0 ? [item.url] : []))
  const videos = items.flatMap(item => {
    if (item.kind === 0) return []
    const { angle, duration, width, height, cover, url } = item.video
    return [{ angle, duration, width, height, cover, url }]
  })
  return { pictures, videos }
}

/** Replaces the current user's whole album: the one that everybody sees, or the one for close friends. */
export function saveAlbum(
  items: readonly AlbumMediaItem[],
  isPrivate: boolean,
  context: PageContext,
): Promise<ServiceReply<UserInfoResponse>> {
  const { pictures, videos } = albumFields(items)
  const fields = isPrivate
    ? { private_albums: pictures, private_videos: videos }
    : { albums: pictures, videos }
  return saveOwnProfile({ optype: 'add', ...fields }, context)
}
