import type { RoomInfo } from '../models/room_info'
import { coverOrPortrait, nameOf } from '../models/user_info_model'
import { NetworkImage } from '../ui/pictures/network_image'
import type { LiveEntry } from './live_feed'
import styles from './live_list_cover_card.module.css'
import { runThrottledTap } from './throttled_tap'

/** A followed broadcaster's room, as wide as the screen. */
export function LiveListCoverCard({ live, onTap }: { live: LiveEntry; onTap: (room: RoomInfo) => void }) {
  const host = live.info.userInfo
  const name = nameOf(host)
  return (
    <button
      type="button"
      className={styles.card}
      aria-label={`${name}的直播间`}
      onClick={() => runThrottledTap(host.id, () => onTap(live.info))}
    >
      <NetworkImage url={coverOrPortrait(host)} width={300} fills />
      <span className={styles.foot}>{name}</span>
    </button>
  )
}
