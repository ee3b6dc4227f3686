import { ChatLayerState } from '../../live/chat/chat_layers'
import { RoomChatList } from '../../live/chat/chat_list'
import { layer } from '../../live/layer'
import styles from './anchor_panels_layer.module.css'
import { AnchorPanelsState } from './anchor_panels_state'
import { LiveTools } from './live_tools'
import { ShowRecords } from './show_records'

/** The chat, while no other panel takes its place. */
export const anchorChatLayer = layer(ChatLayerState, {
  overlay: ({ state }) => (
    <div hidden={state.room.layer(AnchorPanelsState)?.panel !== 'chat'}>
      <RoomChatList state={state.list} raised={state.raised} />
    </div>
  ),
})

export const anchorPanelsLayer = layer(AnchorPanelsState, {
  overlay: ({ state }) => (
    <>
      {/* Whoever taps the picture wants to see the chat. */}
      {state.panel !== 'chat' && (
        <button
          type="button"
          className={styles.outside}
          aria-label="聊天"
          tabIndex={-1}
          onClick={() => state.switchPanel('chat')}
        />
      )}
      <div className={styles.place} hidden={state.panel !== 'gift'}>
        <ShowRecords state={state} />
      </div>
      {state.panel === 'tools' && (
        <div className={styles.place}>
          <LiveTools state={state} />
        </div>
      )}
    </>
  ),
})
