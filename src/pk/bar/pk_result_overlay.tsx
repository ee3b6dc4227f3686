/*
 * Shows how a PK ended as soon as the state has a result, and nothing before that. The MVP appears
 * only with a portrait, and a tap passes the person on together with the side they gave for.
 */
import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import type { LinkPkState } from '../link_pk_state'
import styles from './pk_result_overlay.module.css'

/** Who has won, and who gave most. */
export const PkResultOverlay = observer(function PkResultOverlay({ state }: { state: LinkPkState }) {
  const { result } = state
  if (!result) return null
  // won is seen from the home side, and the away icon is its opposite. null means a draw and has
  // to be told from false first: tested for truth alone, a draw would show as a defeat at home.
  const { won, mvp, mvpSide } = result
  return (
    <div className={styles.overlay} role="status">
      {mvp?.user?.portrait && (
        <button
          type="button"
          className={styles.mvp}
          aria-label={`MVP ${nameOf(mvp.user)}`}
          onClick={() => state.showPerson(mvp.user, mvpSide)}
        >
          <Avatar url={mvp.user.portrait} size={40} ring="#fff" ringWidth={1} />
          <Icon className={styles.badge} name="pk_mvp" />
        </button>
      )}
      {won === null ? (
        <Icon className={styles.draw} name="pk_equles" label="平局" />
      ) : (
        <div className={styles.results}>
          <Icon
            className={styles.home}
            name={won ? 'pk_victory' : 'pk_lose'}
            label={won ? '我方胜利' : '我方惜败'}
          />
          <Icon className={styles.away} name={won ? 'pk_lose' : 'pk_victory'} />
        </div>
      )}
    </div>
  )
})
