import { useState } from 'react'
import styles from './follow_buttons.module.css'

export interface FollowToggleButtonProps {
  followed: boolean
  /** Whom it follows, for a screen reader. */
  name?: string
  /** Follows or unfollows; false when that failed. */
  onToggle: (follow: boolean) => Promise<boolean>
  label?: string
  followedLabel?: string
}

/** Follows a user and ends it. It changes with the tap, and back when the request fails. */
export function FollowToggleButton(props: FollowToggleButtonProps) {
  const { followed, name = '', onToggle, label = '关注', followedLabel = '已关注' } = props
  const [isBusy, setBusy] = useState(false)
  // A tap counts until its owner tells of a change, whoever made it.
  const [tap, setTap] = useState<{ over: boolean; shown: boolean } | null>(null)
  const isShownFollowed = tap?.over === followed ? tap.shown : followed
  const toggle = async () => {
    if (isBusy) return
    setBusy(true)
    setTap({ over: followed, shown: !isShownFollowed })
    const isDone = await onToggle(!isShownFollowed).catch(() => false)
    if (!isDone) setTap(null)
    setBusy(false)
  }
  const text = isShownFollowed ? followedLabel : label
  return (
    <button
      type="button"
      className={styles.toggle}
      data-followed={isShownFollowed || undefined}
      aria-label={name && `${text} ${name}`}
      aria-pressed={isShownFollowed}
      onClick={toggle}
    >
      {text}
    </button>
  )
}
