import { truncateText } from '../../base/utils/common_util'
import { nameOf } from '../../models/user_info_model'
import type { BoardSelfRank } from '../../net/live/board_rank_response'
import { Avatar } from '../../ui/pictures/avatar'
import styles from './self_footer.module.css'

export function Diamonds({ amount }: { amount: number | null }) {
  return <span className={styles.diamonds}>钻石 {amount ?? 0}</span>
}

/** The viewer's own place on a board, and what is missing to a better one. */
export function SelfFooter({ self, onTap }: { self: BoardSelfRank; onTap?: () => void }) {
  const { rank, user } = self
  return (
    <button type="button" className={styles.footer} onClick={onTap}>
      {rank === -1 ? (
        <span className={styles.unranked}>未上榜</span>
      ) : (
        <span className={styles.place}>{String((rank ?? 0) + 1).padStart(2, '0')}</span>
      )}
      <Avatar url={user?.portrait} size={40} />
      <span className={styles.texts}>
        <span className={styles.nick}>{truncateText(nameOf(user), 8, '…')}</span>
        <RankGap self={self} />
      </span>
    </button>
  )
}

function RankGap({ self: { rank, contribution, diff } }: { self: BoardSelfRank }) {
  if (rank === 0) return <Diamonds amount={contribution} />
  return (
    <span className={styles.gap}>
      {rank === -1 ? (
        <>
          <Diamonds amount={1} /> 可上榜
        </>
      ) : (
        <>
          距离前一名差 <Diamonds amount={diff} />
        </>
      )}
    </span>
  )
}
