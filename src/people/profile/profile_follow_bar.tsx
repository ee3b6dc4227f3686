import { observer } from 'mobx-react-lite'
import { Button } from '../../ui/controls/button'
import { Icon } from '../../ui/pictures/icon'
import styles from './profile_follow_bar.module.css'
import type { ProfileFollowBarState } from './profile_follow_bar_state'

/** Follow and write. After a follow its button gives way, and the other one takes the middle. */
export const ProfileFollowBar = observer(function ProfileFollowBar(props: { state: ProfileFollowBarState }) {
  const { state } = props
  if (!state.visible) return null
  return (
    <div className={styles.bar} data-followed={state.followed || undefined}>
      <span className={styles.follow} inert={state.followed}>
        <Button look="yellow" busy={state.followUser.busy} onTap={state.followUser}>
          <PlusSign />
          关注
        </Button>
      </span>
      <Button className={styles.chat} onTap={() => state.openChat()}>
        <ChatSign />
        聊天
      </Button>
    </div>
  )
})

/** On the own profile, in the place of the others. */
export function ProfileEditButton({ onTap }: { onTap: () => void }) {
  return (
    <Button look="yellow" className={styles.edit} onTap={onTap}>
      <Icon name="edit_icon" size={14} />
      编辑
    </Button>
  )
}

function PlusSign() {
  return (
    <svg className={styles.sign} width="14" height="14" viewBox="0 0 14 14" aria-hidden>
      <path d="M7 1v12M1 7h12" stroke="currentColor" strokeWidth="2" strokeLinecap="round" />
    </svg>
  )
}

function ChatSign() {
  return (
    <svg className={styles.sign} width="15" height="14" viewBox="0 0 15 14" aria-hidden>
      <path
        d="M3 0h9a3 3 0 0 1 3 3v5a3 3 0 0 1-3 3H7l-4 3v-3a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3Z"
        fill="currentColor"
      />
    </svg>
  )
}
