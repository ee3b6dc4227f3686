import { hostPort } from '../../platform/host/host_port'
import styles from './unread_count_bubble.module.css'

/** The count at the corner of a message icon; nothing for 0. Its icon's box must be positioned. */
export function UnreadCountBubble({ total }: { total: number }) {
  if (total === 0) return null
  return (
    <span className={styles.bubble} style={{ fontWeight: hostPort.facts.platform === 'ios' ? 800 : 600 }}>
      {Math.min(total, 99)}
    </span>
  )
}
