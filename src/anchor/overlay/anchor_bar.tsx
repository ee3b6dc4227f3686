import { GiftPanelState } from '../../gift/panel/gift_panel_layer'
import { LayerState, layer } from '../../live/layer'
import { MessageButton } from '../../live/messages/message_button'
import { IconButton } from '../../ui/controls/icon_button'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import styles from './anchor_bar.module.css'

/** What leads out of the own room or over it. */
export const anchorBarLayer = layer(LayerState<BroadcasterLivePageState>, {
  overlay: ({ state: { room } }) => (
    <div className={styles.row}>
      <IconButton
        icon="room_gift_icon"
        size={38}
        label="礼物"
        onTap={() => void room.layer(GiftPanelState)?.open()}
      />
      <MessageButton icon="message_icon" size={33} />
      <IconButton icon="close_room_icon" size={38} label="结束直播" onTap={() => room.leavePage()} />
    </div>
  ),
})
