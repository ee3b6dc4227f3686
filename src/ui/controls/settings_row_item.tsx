import type { ReactNode } from 'react'
import { TextLabel } from '../text_label'
import styles from './settings_row_item.module.css'

interface SettingsRowItemProps {
  title: string
  valueText?: string
  valueColor?: string
  showArrow?: boolean
  onTap?: () => void
  /** At the right, in place of the value and the arrow: a switch, a picture. */
  children?: ReactNode
}

/** A row of a settings list, 52 high. Without `onTap` it only shows. */
export function SettingsRowItem(props: SettingsRowItemProps) {
  const { title, valueText = '', valueColor, showArrow = true, onTap, children } = props
  const content = (
    <>
      <TextLabel text={title} maxLines={1} />
      <span className={styles.side}>
        {children ?? (
          <>
            <TextLabel text={valueText} maxLines={1} style={{ color: valueColor }} />
            {showArrow && <ArrowIcon />}
          </>
        )}
      </span>
    </>
  )
  if (!onTap) return <div className={styles.row}>{content}</div>
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {content}
    </button>
  )
}

/** "There is more behind this row", in the text's colour. */
export function ArrowIcon({ size = 24 }: { size?: number }) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      aria-hidden="true"
      style={{ flex: 'none' }}
    >
      <path
        d="M9.5 6.5 15 12l-5.5 5.5"
        stroke="currentColor"
        strokeWidth="1.8"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  )
}
