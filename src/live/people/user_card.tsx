import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { UserCardData } from '../../models/user_card_data'
import { usePageState } from '../../platform/pages/page_views'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { useDragDown } from '../../ui/dialogs/drag_down'
import { Sheet } from '../../ui/dialogs/sheet'
import { LevelBadge, NobleIcon, UserLevelBadge } from '../../ui/people/level_badges'
import { GenderAgeChip } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { TextLabel } from '../../ui/text_label'
import type { LiveRoom } from '../live_room'
import type { ManagedRoom } from './managed_users_state'
import type { SeenPerson } from './people_layer'
import styles from './user_card.module.css'
import { UserCardState } from './user_card_state'

interface UserCardProps {
  room: LiveRoom
  person: SeenPerson
  home: ManagedRoom
}

/** Somebody who was tapped in a live room. */
export const UserCard = observer(function UserCard({ room, person, home }: UserCardProps) {
  const state = usePageState(parent => new UserCardState(parent, room, person, home))
  const { user, isLoaded, hasFailed, isSelf, canOpenProfile } = state
  const { nick, locationText, followersText, consumeText } = new UserCardData(user)
  return (
    <Sheet>
      <TopRow state={state}>
        <Avatar
          url={user.portrait}
          size={80}
          label={`${nick}的主页`}
          onTap={canOpenProfile ? () => state.openProfile() : undefined}
        />
      </TopRow>
      <h2 className={styles.nick}>{nick}</h2>
      {isLoaded || (
        <div className={styles.standIn} data-late={!hasFailed}>
          {hasFailed ? (
            <button type="button" onClick={state.load}>
              资料加载失败，点击重试
            </button>
          ) : (
            <ProgressRing size={20} stroke={2} />
          )}
        </div>
      )}
      <div className={styles.details} data-loaded={isLoaded}>
        <div className={styles.badges}>
          <GenderAgeChip user={user} height={16} />
          <UserLevelBadge level={user.level} height={16} />
          <LevelBadge user={user} height={15.5} fontSize={9} />
          <NobleIcon user={user} height={22} />
        </div>
        <p className={styles.place}>
          <span>ID：{user.id}</span>
          <TextLabel text={locationText} maxLines={2} />
        </p>
        <p className={styles.description}>{user.description}</p>
        <dl className={styles.counts}>
          <Count label="粉丝" value={followersText} />
          <Count label="送出钻石" value={consumeText} />
        </dl>
      </div>
      {isSelf || <Actions state={state} />}
    </Sheet>
  )
})

/** The sheet is dragged down by it. */
const TopRow = observer(function TopRow({ state, children }: { state: UserCardState; children: ReactNode }) {
  const drag = useDragDown()
  return (
    <header className={styles.top} {...drag}>
      {children}
      {state.isSelf || (
        <div className={styles.measures}>
          {state.canManage && (
            <button type="button" onClick={() => state.manage()}>
              管理
            </button>
          )}
          <button type="button" onClick={() => state.report()}>
            举报
          </button>
        </div>
      )}
    </header>
  )
})

function Count({ label, value }: { label: string; value: string }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd>{value}</dd>
    </div>
  )
}

const Actions = observer(function Actions({ state }: { state: UserCardState }) {
  return (
    <div className={styles.actions}>
      {state.isFollowed ? (
        <span className={styles.followed}>已关注</span>
      ) : (
        <button
          type="button"
          className={styles.follow}
          data-known={state.followed !== null}
          onClick={() => state.follow()}
        >
          <PlusIcon />
          关注
        </button>
      )}
      <button type="button" onClick={() => state.openChat()}>
        私信
      </button>
      <button type="button" onClick={() => state.mention()}>
        @Ta
      </button>
      {state.canOpenProfile && (
        <button type="button" onClick={() => state.openProfile()}>
          主页
        </button>
      )}
    </div>
  )
})

function PlusIcon() {
  return (
    <svg width="14" height="14" viewBox="0 0 14 14" aria-hidden="true">
      <path d="M7 2v10M2 7h10" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round" />
    </svg>
  )
}
