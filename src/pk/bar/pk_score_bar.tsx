import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './pk_score_bar.module.css'

interface PkScoreBarProps {
  scores: { home: number; away: number }
}

/** How much of the bar is the home side's, from 0 to 1. */
export function homeShare({ home, away }: PkScoreBarProps['scores']): number {
  return home > 0 || away > 0 ? home / (home + away) : 0.5
}

/** Blue pushes red aside, or the other way round. It moves without a new layout, however fast gifts come. */
export function PkScoreBar({ scores }: PkScoreBarProps) {
  const share = `${homeShare(scores) * 100}%`
  const { home, away } = scores
  return (
    <div className={styles.bar} role="img" aria-label={`我方 ${home}，对方 ${away}`}>
      <div className={styles.red} style={{ backgroundImage: `url(${localImageUrl('pk_blood_red')})` }} />
      <div className={styles.mover} style={{ translate: `clamp(-100% + 2px, ${share} - 100%, -2px)` }}>
        <div className={styles.blue} style={{ backgroundImage: `url(${localImageUrl('pk_blood_blue')})` }} />
        <img className={styles.light} src={localImageUrl('pk_blood_light')} alt="" />
      </div>
      <span className={styles.home}>我方 {home}</span>
      <span className={styles.away}>{away} 对方</span>
    </div>
  )
}
