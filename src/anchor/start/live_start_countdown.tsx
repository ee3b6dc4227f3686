import { Icon } from '../../ui/pictures/icon'
import styles from './live_start_countdown.module.css'

/** Three, two, one. Nothing for 0. */
export function LiveStartCountdown({ count }: { count: number }) {
  if (count <= 0) return null
  return (
    <div className={styles.backdrop} role="timer" aria-label={`${count}秒后开播`}>
      <Icon key={count} className={styles.number} name={`live_start_count_${count}`} size={140} />
    </div>
  )
}
