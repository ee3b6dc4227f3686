import { GiftPanelState } from '../../gift/panel/gift_panel_layer'
import { LayerState, layer } from '../../live/layer'
import { IconButton } from '../../ui/controls/icon_button'
import styles from './bottom_icon_row.module.css'

interface RoomBottomIconRowProps {
  onClose: () => void
  /** Left out before the room has been entered. */
  onGift?: () => void
}

/** What leads out of the room or over it, at its lower right. */
export function RoomBottomIconRow({ onClose, onGift }: RoomBottomIconRowProps) {
  return (
    <div className={styles.row}>
      {onGift && <IconButton icon="room_gift_icon" size={38} label="礼物" onTap={onGift} />}
      <IconButton icon="room_close_icon" size={38} label="离开直播间" onTap={onClose} />
    </div>
  )
}

export const bottomIconsLayer = layer(LayerState, {
  overlay: ({ state: { room } }) => (
    <RoomBottomIconRow
      onClose={() => room.leavePage()}
      onGift={() => void room.layer(GiftPanelState)?.open()}
    />
  ),
})
