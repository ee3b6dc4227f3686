import { ChatState } from '../../live/chat/chat_layers'
import { RoomChatList } from '../../live/chat/chat_list'
import { isLowPanel, panelHeight } from '../../live/distances'
import { LayerState, layer } from '../../live/layer'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import styles from './anchor_panels_layer.module.css'
import { AnchorPanelsState } from './anchor_panels_state'
import { LiveTools } from './live_tools'
import { ShowRecords } from './show_records'

/** The chat, while no other panel takes its place. */
export const anchorChatLayer = layer(ChatState, {
  overlay: ({ state }) => (
    <div hidden={state.room.layer(AnchorPanelsState)?.coversChat}>
      <RoomChatList state={state.list} raised={state.raised} />
    </div>
  ),
})

/** Whoever taps the picture wants to see the chat. Everything else lies over it. */
export const freeAreaLayer = layer(LayerState<BroadcasterLivePageState>, {
  overlay: ({ state: { room } }) => (
    <button
      type="button"
      className={styles.free}
      aria-label="回到聊天"
      tabIndex={-1}
      onClick={() => room.layer(AnchorPanelsState)?.switchPanel('chat')}
    />
  ),
})

export const anchorPanelsLayer = layer(AnchorPanelsState, {
  overlay: ({ state }) => {
    const height = panelHeight(state.room.sharesScreen)
    return (
      <div className={styles.place} data-low={isLowPanel(height) || undefined} style={{ height }}>
        <div hidden={state.panel !== 'gift'}>
          <ShowRecords state={state} />
        </div>
        {state.panel === 'tools' && <LiveTools state={state} />}
      </div>
    )
  },
})
