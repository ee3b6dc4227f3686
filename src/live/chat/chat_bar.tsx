import { IconButton } from '../../ui/controls/icon_button'
import { scaleToScreenWidth } from '../../ui/screen_metrics'
import styles from './chat_bar.module.css'

interface RoomBottomChatBarProps {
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
  return (
    <IconButton
      className={styles.circle}
      icon="anchor_room_chat_icon"
      size={scaleToScreenWidth(33)}
      label="说点什么吧…"
      onTap={onTap}
    />
  )
}
