import { localAssetImage } from '../../ui/pictures/network_image'
import { scaleToScreenWidth } from '../../ui/screen_metrics'
import styles from './chat_bar.module.css'

export interface RoomBottomChatBarProps {
  /** The broadcaster has more buttons beside it, so theirs is small. */
  isOwnRoom: boolean
  onTap: () => void
}

/** The way into the chat input, at the bottom of a live room. */
export function RoomBottomChatBar({ isOwnRoom, onTap }: RoomBottomChatBarProps) {
  if (!isOwnRoom) {
    return (
      <button type="button" className={styles.pill} onClick={onTap}>
        说点什么吧…
      </button>
    )
  }
  const size = scaleToScreenWidth(33)
  return (
    <button type="button" className={styles.circle} aria-label="说点什么吧…" onClick={onTap}>
      {localAssetImage('anchor_room_chat_icon', { width: size, height: size })}
    </button>
  )
}
