import { RoomLayerState, roomLayer } from '../../live/room_layer'
import { localAssetImage } from '../../ui/pictures/network_image'
import styles from './bottom_icon_row.module.css'

/** The doors of the room, at its lower right. */
export function RoomBottomIconRow({ onClose }: { onClose: () => void }) {
  return (
    <div className={styles.row}>
      <button type="button" aria-label="离开直播间" onClick={onClose}>
        {localAssetImage('room_close_icon', { width: 38, height: 38 })}
      </button>
    </div>
  )
}

export const bottomIconsLayer = roomLayer({
  State: RoomLayerState,
  View: ({ state }) => <RoomBottomIconRow onClose={() => state.room.leavePage()} />,
})
