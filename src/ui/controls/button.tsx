import type { CSSProperties, ReactNode } from 'react'
import styles from './button.module.css'
import { ProgressRing } from './progress_ring'

/**
 * `primary`: what most people come for. `accent`: the next step of a form, a follow. `yellow`: saving, and what stays
 * friendly. `danger`: what cannot be taken back. `white`: on pictures and dark sheets. `quiet`: done already.
 * `outline` and `plain`: the way out beside another button.
 */
export type ButtonLook = 'primary' | 'accent' | 'yellow' | 'danger' | 'white' | 'quiet' | 'outline' | 'plain'

export interface ButtonProps {
  children: ReactNode
  onTap?: () => void
  look?: ButtonLook
  /** 28, 40 or 50 high. A page's class or style may say otherwise. */
  size?: 'small' | 'medium' | 'large'
  /** False while something is missing: it looks quiet, and a tap may still say what. */
  ready?: boolean
  /** While its work runs: shows a ring and takes no second tap. */
  busy?: boolean
  disabled?: boolean
  /** Hands in the form around it. */
  submits?: boolean
  /** For a screen reader, where the text alone says too little. */
  label?: string
  /** It does at once what nobody should do with a tap too many, such as sending or paying: see `useTapGuard`. */
  acts?: boolean
  className?: string
  style?: CSSProperties
}

/** A button with round ends, as wide as its text or as its class says. */
export function Button(props: ButtonProps) {
  const { children, onTap, look = 'primary', size = 'medium', ready = true, busy = false } = props
  const type = props.submits ? 'submit' : 'button'
  return (
    // One that hands in a form is never made of another: the tap that brought it would hand it in.
    <button
      key={type}
      type={type}
      className={`${styles.button} ${props.className ?? ''}`}
      style={props.style}
      data-look={ready ? look : 'quiet'}
      data-size={size}
      data-reach
      data-acts={props.acts || undefined}
      disabled={props.disabled}
      aria-disabled={!ready || undefined}
      aria-busy={busy || undefined}
      aria-label={props.label}
      onClick={event => (busy ? event.preventDefault() : onTap?.())}
    >
      <span className={styles.text}>{children}</span>
      {busy && (
        <span className={styles.ring}>
          <ProgressRing size={18} stroke={2} />
        </span>
      )}
    </button>
  )
}
