/*
 * Lays the controls and displays over two linked pictures, choosing them by the state's phase. It
 * keeps nothing itself: phase, seconds and the rest are read from LinkPkState, and the observer
 * draws again as they change. Touches are handled in every phase, scores and givers appear during
 * a PK, and the clock of a link and the countdown to a PK are for the room's own broadcaster.
 */
import { observer } from 'mobx-react-lite'
import { formatSecondsAsClock } from '../../base/utils/format_clock'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkPkState } from '../link_pk_state'
import { PictureTouches } from '../video/picture_touches'
import { PkContributorStrip } from './pk_contributor_strip'
import styles from './pk_panel.module.css'
import { PkResultOverlay } from './pk_result_overlay'
import { PkScoreBar } from './pk_score_bar'

/** What lies over two linked pictures: of a PK its scores, its time and those who give. */
export const PkPanel = observer(function PkPanel({ state }: { state: LinkPkState }) {
  // The same seconds serve as clock and as countdown. For 245 the clock is 00:04:05, of which
  // slice(3) leaves 04:05; 3845 would read the same.
  const { phase, seconds, isPk, room } = state
  // Hours are left out, as the room's own clock shows them.
  const clock = formatSecondsAsClock(seconds).slice(3)
  return (
    <div className={styles.panel}>
      <PictureTouches state={state} />
      {isPk && (
        <>
          <div className={styles.column}>
            <PkResultOverlay state={state} />
            <p
              className={styles.status}
              role="timer"
              style={{ backgroundImage: `url(${localImageUrl('pk_status_bg')})` }}
            >
              {phase === 'penalty' ? '惩罚' : 'PK'} {clock}
            </p>
          </div>
          <PkScoreBar state={state} />
          <PkContributorStrip key={state.pkId} state={state} />
        </>
      )}
      {room.isOwn && phase === 'link' && <p className={styles.link}>连线 {clock}</p>}
      {room.isOwn && phase === 'intro' && (
        <div className={styles.intro} role="status">
          <p>
            <img src={localImageUrl('link2pk_red')} alt="" />
            <strong>{seconds}</strong>
            <img src={localImageUrl('link2pk_blue')} alt="" />
          </p>
          即将开始，尽情展示你的才艺
        </div>
      )}
    </div>
  )
})
