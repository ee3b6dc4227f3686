import type { ReactNode } from 'react'
import { GiftPanelState } from '../../gift/panel/gift_panel_layer'
import { LayerState, layer } from '../../live/layer'
import { MessageButton } from '../../live/messages/message_button'
import { IconButton } from '../../ui/controls/icon_button'
import styles from './bottom_icon_row.module.css'

interface RoomBottomIconRowProps {
  onClose: () => void
  /** What there is beside the way out once the room has been entered. */
  children?: ReactNode
}

/** What leads out of the room or over it, at its lower right. */
export function RoomBottomIconRow({ onClose, children }: RoomBottomIconRowProps) {
  return (
    <div className={styles.row}>
      {children}
      <IconButton icon="room_close_icon" size={38} label="离开直播间" onTap={onClose} />
    </div>
  )
}

export const bottomIconsLayer = layer(LayerState, {
  overlay: ({ state: { room } }) => (
    <RoomBottomIconRow onClose={() => room.leavePage()}>
      <IconButton
        icon="room_gift_icon"
        size={38}
        label="礼物"
        onTap={() => void room.layer(GiftPanelState)?.open()}
      />
      <MessageButton icon="room_chat_icon" size={38} />
    </RoomBottomIconRow>
  ),
})
