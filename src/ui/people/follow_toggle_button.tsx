import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { followsViewer, isFollowingRelation } from '../../models/user_relation'
import { Relations } from '../../net/people/relations'
import { pause } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import styles from './follow_buttons.module.css'

/** The second tap of a double tap does not take the first one back, however fast the service answers. */
const DOUBLE_TAP = 400

export interface FollowToggleButtonProps {
  /** Whom it follows. */
  uid: number
  /** Their name, for a screen reader. */
  name?: string
  /** Follows or unfollows, and tells the user where that fails. */
  onToggle: (follow: boolean) => Promise<unknown>
  /** Says so where both follow each other. */
  tellsMutual?: boolean
  /** Nobody is unfollowed here. */
  followsOnly?: boolean
  className?: string
}

/** Follows a user and ends it. It changes with the tap, and back when the request fails. */
export const FollowToggleButton = observer(function FollowToggleButton(props: FollowToggleButtonProps) {
  const { uid, name = '', onToggle, className = '' } = props
  const relation = usersOwn(Relations).of(uid) ?? null
  const [isBusy, setBusy] = useState(false)
  /** What a tap has asked for, until that is known. */
  const [asked, setAsked] = useState<boolean | null>(null)
  const isFollowed = asked ?? isFollowingRelation(relation)
  const toggle = async () => {
    if (isBusy || (props.followsOnly && isFollowed)) return
    setBusy(true)
    const doubleTap = pause(DOUBLE_TAP)
    setAsked(!isFollowed)
    await onToggle(!isFollowed)
    setAsked(null)
    await doubleTap
    setBusy(false)
  }
  const followedText = props.tellsMutual && followsViewer(relation) ? '相互关注' : '已关注'
  const text = isFollowed ? followedText : '关注'
  return (
    <button
      type="button"
      className={`${styles.toggle} ${className}`}
      data-reach
      data-followed={isFollowed || undefined}
      aria-label={name && `${text} ${name}`}
      aria-pressed={isFollowed}
      onClick={toggle}
    >
      {text}
    </button>
  )
})
