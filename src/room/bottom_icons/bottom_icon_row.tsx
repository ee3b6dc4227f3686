import { when } from 'mobx'
import type { ReactNode } from 'react'
import { PlayActivityButton } from '../../live/activities/play_activity_button'
import { LayerState, layer } from '../../live/layer'
import { MessageButton } from '../../live/messages/message_button'
import { IconButton } from '../../ui/controls/icon_button'
import { loadForSheet } from '../../ui/dialogs/sheet'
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

const loadGifts = () => import('../../gift/panel/gift_panel_layer')
const PATIENCE = 5000

class BottomIconsState extends LayerState {
  /** A finger may be faster than the layer, which comes after the picture. */
  readonly openGifts = this.once(async wait => {
    if (!(await wait(loadForSheet({ preload: loadGifts }, this.context)))) return
    const { GiftPanelState } = await wait(loadGifts())
    const panel = () => this.room.layer(GiftPanelState)
    await wait(when(() => panel() !== null, { timeout: PATIENCE }).catch(() => {}))
    await wait(panel()?.open())
  })
}

export const bottomIconsLayer = layer(BottomIconsState, {
  overlay: ({ state: { room, openGifts } }) => (
    <RoomBottomIconRow onClose={() => room.leavePage()}>
      <IconButton icon="room_gift_icon" size={38} label="礼物" onTap={openGifts} />
      <PlayActivityButton room={room} />
      <MessageButton icon="room_chat_icon" size={38} />
    </RoomBottomIconRow>
  ),
})
