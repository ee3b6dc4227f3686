/*
 * Draws a tag's name as a chip, with a small icon before it on request; the icon can also be used
 * alone.
 */
import styles from './tag_chip.module.css'

/**
 * Strokes in a 16 by 16 box: the plus runs from 3.5 to 12.5 both ways, so its centre is at 8.
 */
const ICONS = {
  plus: 'M8 3.5v9M3.5 8h9',
  check: 'M3.5 8.5l3 3 6-6.5',
  cross: 'M4.5 4.5l7 7m0-7-7 7',
}

interface TagChipProps {
  name: string
  isChosen?: boolean
  icon?: keyof typeof ICONS
}

/** A word that people say about themselves. */
export function TagChip({ name, isChosen, icon }: TagChipProps) {
  return (
    <span className={styles.chip} data-chosen={isChosen || undefined}>
      {icon && <TagIcon icon={icon} />}
      {name}
    </span>
  )
}

export function TagIcon({ icon }: { icon: keyof typeof ICONS }) {
  return (
    <svg className={styles.icon} width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
      <path
        d={ICONS[icon]}
        fill="none"
        stroke="currentColor"
        strokeWidth="1.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  )
}
