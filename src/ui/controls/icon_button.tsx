import { Icon, type IconSize } from '../pictures/icon'
import styles from './icon_button.module.css'

interface IconButtonProps {
  icon: string
  size: IconSize
  /** What it does, for a screen reader. */
  label: string
  onTap: () => void
  className?: string
}

/** A picture to tap, in the middle of a box of 44 by 44 unless its class says otherwise. */
export function IconButton({ icon, size, label, onTap, className = '' }: IconButtonProps) {
  return (
    <button
      type="button"
      className={`${styles.box} ${className}`}
      data-reach
      aria-label={label}
      onClick={() => onTap()}
    >
      <Icon name={icon} size={size} />
    </button>
  )
}
