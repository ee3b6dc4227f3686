import { observer } from 'mobx-react-lite'
import { useRef, useState } from 'react'
import { followsViewer, isFollowingRelation } from '../../models/user_relation'
import { Relations } from '../../net/people/relations'
import { usersOwn } from '../../platform/shared'
import styles from './follow_buttons.module.css'

/** The second tap of a double tap does not take the first one back, however fast the service answers. */
const DOUBLE_TAP = 400

interface FollowToggleButtonProps {
  /** Whom it follows. */
  uid: number
  /** Their name, for a screen reader. */
  name?: string
  /** Follows or unfollows. Gives false where that fails, and tells the user why. */
  onToggle: (follow: boolean) => Promise<boolean>
  /** Says so where both follow each other. */
  tellsMutual?: boolean
  /** Nobody is unfollowed here. */
  followsOnly?: boolean
  className?: string
}

/** Follows a user and ends it. It changes with each tap, sends the latest choice, and goes back when that fails. */
export const FollowToggleButton = observer(function FollowToggleButton(props: FollowToggleButtonProps) {
  const { uid, name = '', onToggle, className = '' } = props
  const relation = usersOwn(Relations).of(uid) ?? null
  /** What the user has chosen, until the service has taken it. */
  const [chosen, setChosen] = useState<boolean | null>(null)
  const latest = useRef({ choice: false, tappedAt: 0, isSending: false }).current
  const isFollowed = chosen ?? isFollowingRelation(relation)
  const toggle = async () => {
    if (Date.now() - latest.tappedAt < DOUBLE_TAP || (props.followsOnly && isFollowed)) return
    latest.tappedAt = Date.now()
    latest.choice = !isFollowed
    setChosen(latest.choice)
    if (latest.isSending) return
    latest.isSending = true
    let sent: boolean
    // What was told as failed may still be done: the choice after it goes out all the same.
    do {
      sent = latest.choice
      await onToggle(sent)
    } while (sent !== latest.choice)
    latest.isSending = false
    setChosen(null)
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
