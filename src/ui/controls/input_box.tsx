import type { ReactNode } from 'react'
import styles from './input_box.module.css'

/** The grey pill around the field for a phone number or a code, as wide as its place less 30 on either side. */
export function InputBox({ children }: { children: ReactNode }) {
  return <div className={styles.box}>{children}</div>
}
