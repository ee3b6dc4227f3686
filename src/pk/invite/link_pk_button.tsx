import { observer } from 'mobx-react-lite'
import { ChatState } from '../../live/chat/chat_layers'
import { PanelsState } from '../../live/doors'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkInviteState } from './link_invite_state'
import styles from './link_pk_button.module.css'

/** Opens what there is to links and PK, and tells whether one goes on. */
export const LinkPkButton = observer(function LinkPkButton({ state }: { state: LinkInviteState }) {
  const isLinked = state.link.isInLinkOrPk
  if (!state.offered && !isLinked) return null
  const isQuiet = isLinked || state.matching
  const { room } = state
  const isCovered = room.layer(PanelsState)?.coversChat || room.layer(ChatState)?.raised
  return (
    <div className={styles.place}>
      <button
        type="button"
        className={styles.button}
        data-quiet={isQuiet || undefined}
        style={{ backgroundImage: isQuiet ? undefined : `url(${localImageUrl('pk_btn_bg')})` }}
        onClick={state.openLinkPanel}
      >
        {isLinked ? '正在连线' : state.matching ? '匹配中...' : '连线玩法'}
      </button>
      {/* It would lie over an open panel, and show behind the chat's input. */}
      {state.tipShown && !isCovered && (
        <p
          className={styles.tip}
          role="status"
          style={{ backgroundImage: `url(${localImageUrl('pk_tips_bg')})` }}
        >
          视频连线和PK玩法在这里
        </p>
      )}
    </div>
  )
})
