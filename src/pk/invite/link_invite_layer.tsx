import { layer } from '../../live/layer'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './link_invite_layer.module.css'
import { LinkInviteState } from './link_invite_state'

/** For the broadcaster: links and PK begin and end here. Its button lies in the page's own row. */
export const linkInviteLayer = layer(LinkInviteState, {
  overlay: ({ state }) =>
    state.canProposePk && (
      <button
        type="button"
        className={styles.propose}
        style={{ backgroundImage: `url(${localImageUrl('invite_pk_from_link_bg')})` }}
        data-reach
        onClick={() => void state.invitePk()}
      >
        邀请PK
      </button>
    ),
})
