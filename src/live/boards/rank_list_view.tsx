import { observer } from 'mobx-react-lite'
import { truncateText } from '../../base/utils/common_util'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { NobleIcon, nobleIconUrl, UserLevelBadge } from '../../ui/people/level_badges'
import { RankedList, type RankedPerson } from '../../ui/people/ranked_list'
import { GenderIcon, HoneyFriendIcon, NewUserRankIcon } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { type RankListOptions, RankListState } from './rank_list_state'
import styles from './rank_list_view.module.css'
import { Diamonds, SelfFooter } from './self_footer'

const GROUNDS = ['first_rank', 'second_rank', 'third_rank']

/** One list of a broadcaster's board, with the viewer's own place at its foot. */
export const RankListView = observer(function RankListView(options: RankListOptions) {
  const { list, selfRank, tapOn } = usePageState(parent => new RankListState(parent, options))
  return (
    <div className={styles.list} data-footed={selfRank ? '' : undefined}>
      <RankedList
        list={list}
        podiumClass={styles.podium ?? ''}
        rowHeight={65}
        renderWinner={(person, place, isOpen) => (
          <Winner person={person} place={place} isOpen={isOpen} onTap={tapOn(person?.user)} />
        )}
        renderRow={(person, place) => <RankRow person={person} place={place} onTap={tapOn(person.user)} />}
      />
      {selfRank && <SelfFooter self={selfRank} onTap={tapOn(selfRank.user)} />}
    </div>
  )
})

interface WinnerProps {
  person: RankedPerson | undefined
  place: number
  /** Nobody knows yet who it is. */
  isOpen: boolean
  onTap?: () => void
}

function Winner({ person, place, isOpen, onTap }: WinnerProps) {
  const user = person?.user
  return (
    <button type="button" className={styles.winner} data-place={place} disabled={!onTap} onClick={onTap}>
      <Icon name={GROUNDS[place - 1] ?? ''} className={styles.ground} fit="fill" label={`第${place}名`} />
      <span className={styles.portrait}>
        {person && (
          <Avatar url={user?.portrait} size={54} ring="rgb(255 255 255 / 30%)">
            <span className={styles.gender}>
              <GenderIcon user={user} />
            </span>
          </Avatar>
        )}
      </span>
      <span className={styles.winnerNick}>
        {truncateText(nameOf(user) || (isOpen ? '' : '虚位以待'), 6, '…')}
      </span>
      <span className={styles.badges}>
        {person && <UserLevelBadge level={user?.level} height={17} />}
        <NobleIcon user={user} />
      </span>
      <span className={styles.amount}>{person?.contribution}</span>
    </button>
  )
}

function RankRow({ person, place, onTap }: { person: RankedPerson; place: number; onTap?: () => void }) {
  const { user, contribution, guardType } = person
  return (
    <button
      type="button"
      className={styles.row}
      data-light={place % 2 === 1 || undefined}
      disabled={!onTap}
      onClick={onTap}
    >
      <span className={styles.place}>{String(place).padStart(2, '0')}</span>
      <Avatar url={user?.portrait} size={40} />
      <span className={styles.texts}>
        <span className={styles.nick}>{truncateText(nameOf(user), 8, '…')}</span>
        <span className={styles.badges}>
          <UserLevelBadge level={user?.level} height={16} />
          <NobleIcon user={user} />
          <HoneyFriendIcon user={user} />
          <NewUserRankIcon
            user={user}
            nobleIconShown={nobleIconUrl(user?.noble) !== ''}
            guardType={guardType}
          />
        </span>
      </span>
      <Diamonds amount={contribution} />
    </button>
  )
}
