/*
 * Draws one live room as a single button: cover picture at the back, host's name with gender and
 * age at the foot, and the room's title below where it has one. A tap anywhere hands the whole
 * item back through `onTap`, so the grid decides what opens.
 */
import { ageFromBirthDate } from '../../models/birth_date'
import { coverOrPortrait, nameOf } from '../../models/user_info_model'
import type { TypedInfoItem } from '../../net/live/recommended_lives_reply'
import { NetworkImage } from '../pictures/network_image'
import { TextLabel } from '../text_label'
import styles from './room_cover_card.module.css'
import { GenderAgeBadge } from './user_badges'

/** A live room as a tile that fills its place in a grid. */
export function RoomCoverCard({
  item,
  onTap,
}: {
  item: TypedInfoItem
  onTap: (item: TypedInfoItem) => void
}) {
  const room = item.info
  // Either the room or its host may be absent. `host` is then undefined and the tile still draws:
  // the cover gets no address, the birth date falls back to null, and `nameOf` receives the
  // undefined host.
  const host = room?.userInfo
  return (
    <button type="button" className={styles.card} onClick={() => onTap(item)}>
      <NetworkImage className={styles.cover} url={host && coverOrPortrait(host)} width={200} fills />
      <span className={styles.foot}>
        <span className={styles.info}>
          <span className={styles.nick}>{nameOf(host)}</span>
          <GenderAgeBadge age={ageFromBirthDate(host?.birth ?? null)} gender={host?.gender} />
        </span>
        {room?.name && (
          <span className={styles.title}>
            <TextLabel text={room.name} maxLines={1} />
          </span>
        )}
      </span>
    </button>
  )
}
