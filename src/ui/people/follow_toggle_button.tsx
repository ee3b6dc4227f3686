import { useState } from 'react'
import { pause } from '../../platform/deferred'
import styles from './follow_buttons.module.css'

/** The second tap of a double tap does not take the first one back, however fast the service answers. */
const DOUBLE_TAP = 400

export interface FollowToggleButtonProps {
  followed: boolean
  /** Whom it follows, for a screen reader. */
  name?: string
  /** Follows or unfollows; false when that failed. */
  onToggle: (follow: boolean) => Promise<boolean>
  label?: string
  followedLabel?: string
  /** Nobody is unfollowed here. */
  followsOnly?: boolean
  className?: string
}

/** Follows a user and ends it. It changes with the tap, and back when the request fails. */
export function FollowToggleButton(props: FollowToggleButtonProps) {
  const { followed, name = '', onToggle, label = '关注', followedLabel = '已关注', className = '' } = props
  const [isBusy, setBusy] = useState(false)
  /** What the latest tap asked for. It counts until the owner tells of a change, whoever made it. */
  const [asked, setAsked] = useState<boolean | null>(null)
  const [told, setTold] = useState(followed)
  if (told !== followed) {
    setTold(followed)
    setAsked(null)
  }
  const isShownFollowed = asked ?? followed
  const toggle = async () => {
    if (isBusy || (props.followsOnly && isShownFollowed)) return
    setBusy(true)
    const doubleTap = pause(DOUBLE_TAP)
    setAsked(!isShownFollowed)
    const isDone = await onToggle(!isShownFollowed).catch(() => false)
    if (!isDone) setAsked(null)
    await doubleTap
    setBusy(false)
  }
  const text = isShownFollowed ? followedLabel : label
  return (
    <button
      type="button"
      className={`${styles.toggle} ${className}`}
      data-reach
      data-followed={isShownFollowed || undefined}
      aria-label={name && `${text} ${name}`}
      aria-pressed={isShownFollowed}
      onClick={toggle}
    >
      {text}
    </button>
  )
}
