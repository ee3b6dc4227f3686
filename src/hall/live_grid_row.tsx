import { memo, useEffect } from 'react'
import type { BannerTextModel, RoomInfo } from '../models/room_info'
import { coverOrPortrait, nameOf, roomOwnerName } from '../models/user_info_model'
import { SvgaView } from '../platform/movies/svga_view'
import { NetworkImage } from '../ui/pictures/network_image'
import type { LiveExposureRecord } from './hall_list_controller'
import type { LiveEntry } from './live_feed'
import styles from './live_grid_row.module.css'
import { runThrottledTap } from './throttled_tap'

interface LiveGridRowProps {
  /** One or two. */
  lives: LiveEntry[]
  /** The place of the first one in the whole list. */
  first: number
  onTap: (room: RoomInfo) => void
  /** Told of each card that comes up; what it gives back is called when the card goes. */
  expose: (record: LiveExposureRecord) => () => void
}

/** Two rooms of the hall, side by side. */
export const LiveGridRow = memo(function LiveGridRow({ lives, first, onTap, expose }: LiveGridRowProps) {
  return (
    <div className={styles.row}>
      {lives.map((live, column) => (
        <LiveGridCoverCard
          key={live.info.userInfo.id}
          live={live}
          position={first + column}
          onTap={onTap}
          expose={expose}
        />
      ))}
    </div>
  )
})

interface CardProps extends Pick<LiveGridRowProps, 'onTap' | 'expose'> {
  live: LiveEntry
  position: number
}

function LiveGridCoverCard({ live, position, onTap, expose }: CardProps) {
  const { info, cover } = live
  const host = info.userInfo
  // Once for each card, whatever its room does meanwhile.
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above
  useEffect(() => expose({ type: live.type, live_id: info.room_id, uid: host.id, position }), [])
  const name = nameOf(host)
  const tags = info.label
  return (
    <button
      type="button"
      className={styles.card}
      aria-label={`${name}的直播间`}
      onClick={() => runThrottledTap(host.id, () => onTap(info))}
    >
      <NetworkImage className={styles.cover} url={coverOrPortrait(host)} width={200} fills />
      {cover?.week_star_url && (
        <img className={styles.weekStar} src={cover.week_star_url} alt="" decoding="async" />
      )}
      <span className={styles.foot} data-hot={tags?.g_hot_tag?.bg_img ? '' : undefined}>
        {roomOwnerName(host)}
      </span>
      {tags?.a_user_tag?.bg_img && <UserTag tag={tags.a_user_tag} />}
      {tags?.c_play_tag?.bg_img && <img className={styles.playTag} src={tags.c_play_tag.bg_img} alt="" />}
      {tags?.g_hot_tag?.bg_img && <SvgaView className={styles.hotTag} src={tags.g_hot_tag.bg_img} />}
    </button>
  )
}

function UserTag({ tag }: { tag: BannerTextModel }) {
  return (
    <span className={styles.userTag}>
      <NetworkImage url={tag.bg_img} fit="fill" unscaled fallback={null} fills />
      <span>{tag.text}</span>
    </span>
  )
}
