import { observer } from 'mobx-react-lite'
import { type AlbumMediaItem, coverOfMedia } from '../../models/album_media_item'
import { windowMetrics } from '../../platform/host/window_metrics'
import { Icon } from '../../ui/pictures/icon'
import { buildImageScaleUrl, localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './profile_media_grid.module.css'
import type { UserProfilePageState } from './user_profile_page_state'

/** The videos and pictures that a user shows to everybody. */
export const ProfileMediaGrid = observer(function ProfileMediaGrid(props: { state: UserProfilePageState }) {
  const { state } = props
  const { profileMediaList: items, canAddMedia } = state
  // Most people have pictures: what lies below must not jump when they come.
  if (!state.user) return <PlaceholderRow />
  if (items.length === 0 && !canAddMedia) return null
  return (
    <div className={styles.grid}>
      {items.map((item, index) => (
        <MediaTile
          // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may be there twice
          key={`${index} ${coverOfMedia(item)}`}
          item={item}
          label={`${item.kind === 1 ? '视频' : '照片'}${index + 1}`}
          onTap={() => state.openMediaAt(index)}
        />
      ))}
      {canAddMedia && (
        <button type="button" className={styles.tile} aria-label="添加照片" onClick={state.openAlbumPublish}>
          <Icon name="user_home_add" fit="cover" />
        </button>
      )}
    </div>
  )
})

function PlaceholderRow() {
  return (
    <div className={styles.grid} aria-hidden>
      {[1, 2, 3].map(place => (
        <span key={place} className={styles.tile} />
      ))}
    </div>
  )
}

function MediaTile({ item, label, onTap }: { item: AlbumMediaItem; label: string; onTap: () => void }) {
  const width = (windowMetrics.width - 56) / 3
  const pixels = (length: number) => Math.trunc(length * windowMetrics.pixelRatio)
  return (
    <button type="button" className={styles.tile} aria-label={label} onClick={onTap}>
      <NetworkImage
        url={buildImageScaleUrl(coverOfMedia(item), pixels(width), pixels(1.5 * width))}
        unscaled
        fills
        fallback="user_pic_default"
        style={{ background: `url("${localImageUrl('user_pic_default')}") 0 0 / 100% 100%` }}
      />
      {item.kind === 1 && <Icon className={styles.video} name="me_homepage_video_tag" size={20} />}
    </button>
  )
}
