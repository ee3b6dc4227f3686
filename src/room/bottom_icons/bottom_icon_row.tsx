import { LayerState, layer } from '../../live/layer'
import { IconButton } from '../../ui/controls/icon_button'
import styles from './bottom_icon_row.module.css'

/** The doors of the room, at its lower right. */
export function RoomBottomIconRow({ onClose }: { onClose: () => void }) {
  return (
    <div className={styles.row}>
      <IconButton icon="room_close_icon" size={38} label="离开直播间" onTap={onClose} />
    </div>
  )
}

export const bottomIconsLayer = layer(LayerState, {
  overlay: ({ state }) => <RoomBottomIconRow onClose={() => state.room.leavePage()} />,
})
