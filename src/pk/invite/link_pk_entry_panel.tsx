import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { UserManager } from '../../app/session/user_manager'
import type { LinkKind } from '../../net/pk/link_pk_service'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { Sheet } from '../../ui/dialogs/sheet'
import { showToast } from '../../ui/dialogs/toast'
import { Avatar } from '../../ui/pictures/avatar'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkInviteState } from './link_invite_state'
import styles from './link_pk_entry_panel.module.css'
import { LiveFriendsState, NO_FRIENDS } from './live_friends_state'

/** Overlapping faces: where each begins. */
const PLACES = [0, 22, 45, 69]

/** With whom to link, or to compete. */
export const LinkPkEntryPanel = observer(function LinkPkEntryPanel({ state }: { state: LinkInviteState }) {
  const live = usePageState(parent => new LiveFriendsState(parent))
  const { route } = usePageContext()
  const openFriends = () => {
    if (live.reply && live.friends.length === 0) {
      route.close()
      showToast(NO_FRIENDS, state.context)
    } else state.openInvitePanel()
  }
  const match = (kind: LinkKind) => () => state.openRandomMatch(kind)
  return (
    <Sheet dark title="连线玩法">
      <div className={styles.cards}>
        <Card picture="friend_link_bg" title="好友连线" text="与好友连屏PK" onTap={openFriends}>
          <LiveFriendsRow state={live} />
        </Card>
        <Card picture="random_pk_bg" title="随机PK" onTap={match('pk')}>
          <Avatar url={shared(UserManager).currentUser?.portrait} size={25} ring="#fff" ringWidth={1} />
        </Card>
        <Card picture="random_link_bg" title="随机连线" onTap={match('link')} />
      </div>
    </Sheet>
  )
})

interface CardProps {
  picture: string
  title: string
  text?: string
  onTap: () => void
  children?: ReactNode
}

function Card({ picture, title, text, onTap, children }: CardProps) {
  return (
    <button
      type="button"
      className={styles.card}
      data-acts
      style={{ backgroundImage: `url(${localImageUrl(picture)})` }}
      onClick={onTap}
    >
      <span className={styles.title}>{title}</span>
      {text && <span className={styles.text}>{text}</span>}
      <span className={styles.people}>{children}</span>
    </button>
  )
}

const LiveFriendsRow = observer(function LiveFriendsRow({ state }: { state: LiveFriendsState }) {
  const { reply, friends } = state
  if (!reply?.friends) return null
  const seen = friends.slice(0, PLACES.length)
  return (
    <>
      {seen.length > 0 && (
        <span className={styles.faces} style={{ width: seen.length * 25 }}>
          {seen.map(({ id, portrait }, place) => (
            <span key={id} style={{ left: PLACES[place] }}>
              <Avatar url={portrait} size={25} ring="#fff" ringWidth={1} />
            </span>
          ))}
        </span>
      )}
      {reply.total}位好友在线
    </>
  )
})
