/*
 * Draws one person of a relation list: the avatar, the name with gender and age, and at the end a
 * follow toggle or, in chat mode, a button to chat. It keeps nothing itself and passes each tap on
 * to the list's state together with the row.
 */
import { memo } from 'react'
import type { RelatedUser } from '../../app/session/relation_pages'
import { nameOf } from '../../models/user_info_model'
import { Button } from '../../ui/controls/button'
import { FollowToggleButton } from '../../ui/people/follow_toggle_button'
import { LiveAvatar } from '../../ui/people/live_avatar'
import { GenderAgeChip } from '../../ui/people/user_badges'
import type { RelationListState } from './relation_list_state'
import styles from './relation_row.module.css'

interface RelationRowProps {
  row: RelatedUser
  state: RelationListState
  chatMode?: boolean
}

/**
 * Thanks to memo, a row is drawn again by its parent only if one of these props is another value
 * than before. Whoever changes a row must therefore replace the object.
 */
export const RelationRow = memo(function RelationRow({ row, state, chatMode }: RelationRowProps) {
  // live_id alone decides whether the avatar is marked as live, by the same test that openAvatar
  // uses to choose between live and profile.
  const { user, live_info } = row
  const name = nameOf(user)
  return (
    <div className={styles.row}>
      <LiveAvatar user={user} size={48} isLive={!!live_info?.live_id} onTap={() => state.openAvatar(row)} />
      <button type="button" className={styles.person} onClick={() => state.openProfile(row)}>
        <span className={styles.nick}>{name}</span>
        <GenderAgeChip user={user} height={15} />
      </button>
      {!chatMode ? (
        <FollowToggleButton
          className={styles.button}
          uid={user.id}
          tellsMutual
          name={name}
          onToggle={follow => state.follow(follow, row)}
        />
      ) : (
        <Button
          className={styles.button}
          size="small"
          look="yellow"
          label={`和${name}聊天`}
          onTap={() => state.openChat(row)}
        >
          聊天
        </Button>
      )}
    </div>
  )
})
