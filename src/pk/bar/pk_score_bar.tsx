import { observer } from 'mobx-react-lite'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkPkState } from '../link_pk_state'
import styles from './pk_score_bar.module.css'

/** How much of the bar is the home side's, from 0 to 1. */
function homeShare({ home, away }: LinkPkState['scores']): number {
  return home > 0 || away > 0 ? home / (home + away) : 0.5
}

/** Blue pushes red aside, or the other way round. It moves without a new layout, however fast gifts come. */
export const PkScoreBar = observer(function PkScoreBar({ state }: { state: LinkPkState }) {
  const { home, away } = state.scores
  const share = `${homeShare(state.scores) * 100}%`
  return (
    <div className={styles.bar} role="img" aria-label={`我方 ${home}，对方 ${away}`}>
      <div className={styles.red} style={{ backgroundImage: `url(${localImageUrl('pk_blood_red')})` }} />
      <div className={styles.mover} style={{ translate: `clamp(-100% + 2px, ${share} - 100%, -2px)` }}>
        <div className={styles.cut}>
          {/* Moves the other way, so that its picture stays in place while its end is uncovered. */}
          <div
            className={styles.blue}
            style={{
              translate: `clamp(2px, 100% - ${share}, 100% - 2px)`,
              backgroundImage: `url(${localImageUrl('pk_blood_blue')})`,
            }}
          />
        </div>
        <img className={styles.light} src={localImageUrl('pk_blood_light')} alt="" />
      </div>
      <span className={styles.home}>我方 {home}</span>
      <span className={styles.away}>{away} 对方</span>
    </div>
  )
})
