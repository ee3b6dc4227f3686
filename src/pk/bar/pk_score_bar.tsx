import { observer } from 'mobx-react-lite'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkPkState } from '../link_pk_state'
import styles from './pk_score_bar.module.css'

/** What a side needs of the bar, so that its score is read beside the star: words, digits and half the star. */
function roomFor(score: number): number {
  return 66 + 9 * String(score).length
}

/** Blue pushes red aside, or the other way round. It moves without a new layout, however fast gifts come. */
export const PkScoreBar = observer(function PkScoreBar({ state }: { state: LinkPkState }) {
  const { home, away } = state.scores
  const share = `${state.homeShare * 100}%`
  const [left, right] = [`${roomFor(home)}px`, `${roomFor(away)}px`]
  return (
    <div className={styles.bar} role="img" aria-label={`我方 ${home}，对方 ${away}`}>
      <div className={styles.red} style={{ backgroundImage: `url(${localImageUrl('pk_blood_red')})` }} />
      <div
        className={styles.mover}
        style={{ transform: `translateX(clamp(-100% + ${left}, ${share} - 100%, -${right}))` }}
      >
        <div className={styles.cut}>
          {/* Moves the other way, so that its picture stays in place while its end is uncovered. */}
          <div
            className={styles.blue}
            style={{
              transform: `translateX(clamp(${right}, 100% - ${share}, 100% - ${left}))`,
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
