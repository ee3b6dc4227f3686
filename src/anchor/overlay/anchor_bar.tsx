import { GiftPanelState } from '../../gift/panel/gift_panel_layer'
import { RoomBottomChatBar } from '../../live/chat/chat_bar'
import { ChatEntryState } from '../../live/chat/chat_layers'
import { LayerState, layer } from '../../live/layer'
import { MessageButton } from '../../live/messages/message_button'
import { LinkInviteState } from '../../pk/invite/link_invite_state'
import { LinkPkButton } from '../../pk/invite/link_pk_button'
import { IconButton } from '../../ui/controls/icon_button'
import { scaleToScreenWidth } from '../../ui/screen_metrics'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import { AnchorPanelsState } from '../panels/anchor_panels_state'
import { PanelTabSwitcher } from '../panels/panel_tab_switcher'
import styles from './anchor_bar.module.css'

/** The row of buttons at the lower end of the own room. */
export const anchorBarLayer = layer(LayerState<BroadcasterLivePageState>, {
  overlay: ({ state: { room } }) => {
    const panels = room.layer(AnchorPanelsState)
    const links = room.layer(LinkInviteState)
    const size = scaleToScreenWidth(33)
    return (
      <div className={styles.row}>
        <div className={styles.side}>
          <RoomBottomChatBar isOwnRoom onTap={() => room.layer(ChatEntryState)?.openInput()} />
          {links && <LinkPkButton state={links} />}
        </div>
        {panels && <PanelTabSwitcher state={panels} />}
        <div className={styles.side}>
          <IconButton
            icon="room_gift_icon"
            size={size}
            label="礼物"
            onTap={() => void room.layer(GiftPanelState)?.open()}
          />
          <MessageButton icon="message_icon" size={size} />
          <IconButton icon="close_room_icon" size={size} label="结束直播" onTap={() => room.leavePage()} />
        </div>
      </div>
    )
  },
})
