import type { ReactNode } from 'react'
import styles from './input_box.module.css'

/** The grey pill around a phone-number or code field, as wide as its place less 30 on either side. */
export function buildLoginInputBox(child: ReactNode) {
  return <div className={styles.box}>{child}</div>
}
