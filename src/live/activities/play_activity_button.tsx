import { IconButton } from '../../ui/controls/icon_button'
import styles from './play_activity_button.module.css'

/** The way to the room's games and events, with a dot while one of them is new to the user. */
export function PlayActivityButton({ hasNew, onTap }: { hasNew: boolean; onTap: () => void }) {
  return (
    <span className={styles.place} data-new={hasNew || undefined}>
      <IconButton
        icon="room_second_drawer"
        size={38}
        className={styles.button}
        label="更多活动"
        onTap={onTap}
      />
    </span>
  )
}
