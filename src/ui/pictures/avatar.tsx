import type { ReactNode } from 'react'
import styles from './avatar.module.css'
import { NetworkImage } from './network_image'

interface AvatarProps {
  /** The default head is shown for an empty or a broken one. */
  url: string | null | undefined
  /** Takes the picture as it is, not scaled by the picture service. */
  unscaled?: boolean
  /** Across, with its ring. */
  size: number
  /** CSS colour of a ring over the picture's edge. */
  ring?: string
  ringWidth?: number
  /** A frame or a badge: it lies over the picture, where its own class places it. */
  children?: ReactNode
  /** Makes it a button. */
  onTap?: () => void
  /** Who it is, for a screen reader; needed with `onTap`. */
  label?: string
  className?: string
}

/** A user's round picture. */
export function Avatar(props: AvatarProps) {
  const { url, unscaled, size, ring, ringWidth = 2, children, onTap, label, className = '' } = props
  const content = (
    <>
      <NetworkImage
        className={styles.picture}
        url={url}
        unscaled={unscaled}
        width={size}
        height={size}
        fallback="default_head"
        label={onTap ? undefined : label}
      />
      {ring && <span className={styles.ring} style={{ border: `${ringWidth}px solid ${ring}` }} />}
      {children}
    </>
  )
  const box = { className: `${styles.avatar} ${className}`, style: { width: size, height: size } }
  if (!onTap) return <span {...box}>{content}</span>
  return (
    <button type="button" {...box} data-reach aria-label={label} onClick={() => onTap()}>
      {content}
    </button>
  )
}
