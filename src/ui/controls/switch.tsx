import styles from './switch.module.css'

interface SwitchProps {
  on: boolean
  onChange: (on: boolean) => void
  /** What it switches, for a screen reader. */
  label: string
  disabled?: boolean
}

export function Switch({ on, onChange, label, disabled }: SwitchProps) {
  return (
    <input
      type="checkbox"
      role="switch"
      className={styles.switch}
      data-reach
      aria-label={label}
      aria-checked={on}
      checked={on}
      disabled={disabled}
      onChange={event => onChange(event.target.checked)}
    />
  )
}
