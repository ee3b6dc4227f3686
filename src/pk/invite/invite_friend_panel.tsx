import { observable, observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { type LinkKind, LinkPkService } from '../../net/pk/link_pk_service'
import type { PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { Sheet } from '../../ui/dialogs/sheet'
import { ListEmptyView, ListLoadingView } from '../../ui/lists/empty_views'
import { useNextInSight } from '../../ui/lists/next_in_sight'
import { LevelBadge } from '../../ui/people/level_badges'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './invite_friend_panel.module.css'
import { LiveFriendsState, NO_FRIENDS } from './live_friends_state'
import { tellInvited } from './tell_outcome'

export class InviteFriendPanelState extends LiveFriendsState {
  @observableRef accessor selectedFriend: UserInfoModel | null = null
  /** What they were asked for last. */
  @observable accessor asked: LinkKind | null = null

  constructor(
    parent: PageState | PageContext,
    private readonly liveId: string,
  ) {
    super(parent)
  }

  toggleSelection(friend: UserInfoModel): void {
    this.selectedFriend = friend === this.selectedFriend ? null : friend
  }

  /** What comes of it is told in the room. */
  readonly invite = this.once(async (wait, type: LinkKind) => {
    const { context, selectedFriend } = this
    if (!selectedFriend) return
    this.asked = type
    const reply = await wait(LinkPkService.invite(context, this.liveId, selectedFriend.id, type))
    if (reply.accepted) context.route.close()
    tellInvited(reply, context)
  })
}

/** Asks one of the friends who are live for a link or a PK. */
export const InviteFriendPanel = observer(function InviteFriendPanel({ liveId }: { liveId: string }) {
  const state = usePageState(parent => new InviteFriendPanelState(parent, liveId))
  return (
    <Sheet dark showBack title="好友连线">
      <p className={styles.hint}>邀请好友（仅限相互关注且正在直播的主播）</p>
      <FriendList state={state} />
      <div className={styles.buttons}>
        <InviteButton state={state} type="pk" label="发起PK" />
        <InviteButton state={state} type="link" label="发起连线" />
      </div>
    </Sheet>
  )
})

const FriendList = observer(function FriendList({ state }: { state: InviteFriendPanelState }) {
  const { reply, failure, friends } = state
  const reload = () => void state.loadLiveFriends()
  const row = useNextInSight<HTMLDivElement>()
  return (
    <div ref={row} className={styles.friends} data-own-drag>
      {failure ? (
        <ListEmptyView text={failure.text} onRetry={reload} />
      ) : !reply ? (
        <ListLoadingView onRetry={reload} />
      ) : (
        friends.length === 0 && <ListEmptyView text={NO_FRIENDS} />
      )}
      {friends.map(friend => (
        <Friend
          key={friend.id}
          friend={friend}
          selected={friend === state.selectedFriend}
          onTap={() => state.toggleSelection(friend)}
        />
      ))}
    </div>
  )
})

function Friend(props: { friend: UserInfoModel; selected: boolean; onTap: () => void }) {
  const { friend, selected, onTap } = props
  return (
    <button type="button" className={styles.friend} aria-pressed={selected} onClick={onTap}>
      <span className={styles.portrait}>
        <NetworkImage url={friend.portrait} width={67} height={67} fallback="default_head_rect" />
        <span className={styles.mark}>{selected && <Icon name="live_beauty_check" size={10} />}</span>
      </span>
      <span className={styles.nick}>{nameOf(friend)}</span>
      <LevelBadge user={friend} width={38} height={17} />
    </button>
  )
}

const InviteButton = observer(function InviteButton(props: {
  state: InviteFriendPanelState
  type: LinkKind
  label: string
}) {
  const { state, type, label } = props
  const ready = state.selectedFriend !== null
  const picture = `invite_${type}_${ready ? 'normal' : 'disable'}`
  return (
    <Button
      className={styles.button}
      style={{ backgroundImage: `url(${localImageUrl(picture)})` }}
      disabled={!ready}
      busy={state.invite.busy && state.asked === type}
      onTap={() => void state.invite(type)}
    >
      {label}
    </Button>
  )
})
