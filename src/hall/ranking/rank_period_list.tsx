import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { truncateText } from '../../base/utils/common_util'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { NobleIcon, UserLevelBadge } from '../../ui/people/level_badges'
import { RankedList } from '../../ui/people/ranked_list'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import styles from './rank_period_list.module.css'
import { type RankPeriodListOptions, RankPeriodListState } from './rank_period_list_state'

/** Of the first three places. */
const LOOKS = [
  { picture: 'overall_list_first', ring: '#ffba4a' },
  { picture: 'overall_list_second', ring: '#828bc3' },
  { picture: 'overall_list_third', ring: '#dea269' },
]

/** Those who gave most in one period, on a white card, with the user's own place at its foot. */
export const RankPeriodList = observer(function RankPeriodList(props: RankPeriodListOptions) {
  const context = usePageContext()
  const { list, me, ownPlace } = usePageState(parent => new RankPeriodListState(parent, props))
  const open = (user: UserInfoModel | null) => user && AppRouter.openUserProfile(context, user.id)
  return (
    <div className={styles.card}>
      <RankedList
        list={list}
        podiumClass={styles.podium ?? ''}
        rowHeight={60}
        renderWinner={(person, place) => (
          <Winner user={person?.user} place={place} onTap={person && (() => open(person.user))} />
        )}
        renderRow={({ user }, place) => <Row user={user} place={place} onTap={() => open(user)} />}
      />
      {ownPlace !== null && me && (
        <div className={styles.own}>
          <Row user={me} place={ownPlace} onTap={() => open(me)} />
        </div>
      )}
    </div>
  )
})

interface PersonProps {
  user: UserInfoModel | null | undefined
  /** From 1; 0 for a user who is not on the list. */
  place: number
  onTap?: () => void
}

function Winner({ user, place, onTap }: PersonProps) {
  const look = LOOKS[place - 1]
  return (
    <button type="button" className={styles.winner} disabled={!onTap} onClick={onTap}>
      <span className={styles.person} data-place={place}>
        {onTap && <Avatar url={user?.portrait} size={55} ring={look?.ring} ringWidth={1.5} />}
        <span className={styles.winnerNick}>{truncateText(nameOf(user), 6)}</span>
        <span className={styles.badges}>
          {onTap && <UserLevelBadge level={user?.level} height={17} />}
          <NobleIcon user={user} height={20} />
        </span>
      </span>
      <Icon name={look?.picture ?? ''} className={styles.pedestal} label={`第${place}名`} />
    </button>
  )
}

function Row({ user, place, onTap }: PersonProps) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {place > 0 ? (
        <span className={styles.place}>{place}</span>
      ) : (
        <span className={styles.unlisted}>未上榜</span>
      )}
      <Avatar url={user?.portrait} size={39} />
      <span className={styles.nick}>{truncateText(nameOf(user), 8)}</span>
      <span className={styles.badges}>
        <UserLevelBadge level={user?.level} height={17} />
        <NobleIcon user={user} />
      </span>
    </button>
  )
}
