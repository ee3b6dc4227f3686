import styles from './live_tag.module.css'

/** Over the lower edge of the avatar that it is a child of: this user is live. */
export function LiveTag() {
  return <span className={styles.tag}>LIVE</span>
}
