/*
 * Draws one found user as a row with picture, name, live mark and follow button. It keeps no state
 * and hands taps to its callbacks along with the user. As it is memoized, it redraws for new props
 * only if their references change, so callers should pass stable callbacks.
 */
import { memo } from 'react'
import { isSelfRelation } from '../../models/user_relation'
import { FollowToggleButton } from '../../ui/people/follow_toggle_button'
import { GenderAndLevelTag } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { FoundUser } from './search_result_page_state'
import styles from './search_user_row.module.css'

interface SearchUserRowProps {
  user: FoundUser
  onOpen: (user: FoundUser) => void
  /**
   * Resolves to whether the change went through: false for a refused follow.
   */
  onFollow: (follow: boolean, user: FoundUser) => Promise<boolean>
}

/** A user who was found: a tap opens the room or the profile. */
export const SearchUserRow = memo(function SearchUserRow({ user, onOpen, onFollow }: SearchUserRowProps) {
  const { info, live_id, relation } = user
  // A nick of blanks trims to an empty string, which || treats like a missing one: user 7 would
  // show as norta7.
  const name = info.nick?.trim() || `norta${info.id}`
  // The button that opens the user is empty and carries the spoken label, so the visible texts are
  // hidden from screen readers to avoid reading the name twice. The follow button is its sibling,
  // because buttons must not be nested.
  return (
    <div className={styles.row}>
      <button
        type="button"
        className={styles.open}
        aria-label={live_id ? `${name}，直播中` : name}
        onClick={() => onOpen(user)}
      />
      <Avatar url={info.portrait} size={40} />
      <div className={styles.texts} aria-hidden>
        <div className={styles.line}>
          <span className={styles.name}>{name}</span>
          {live_id && (
            <span className={styles.live}>
              <span style={{ WebkitMaskImage: `url("${localImageUrl('living')}")` }} />
              直播中
            </span>
          )}
        </div>
        <GenderAndLevelTag user={info} />
      </div>
      {!isSelfRelation(relation) && (
        <FollowToggleButton uid={info.id} name={name} onToggle={follow => onFollow(follow, user)} />
      )}
    </div>
  )
})
