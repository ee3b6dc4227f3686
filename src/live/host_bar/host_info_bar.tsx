import { truncateText } from '../../base/utils/common_util'
import { formatCount } from '../../base/utils/format_count'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { FollowButton } from '../../ui/people/follow_button'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import styles from './host_info_bar.module.css'

interface RoomHostInfoBarProps {
  host: UserInfoModel | null
  /** The diamonds of today; null while they are not known. */
  income: number | null
  /** A tap on the host. */
  onOpen: () => void
  /** Follows the host; false when that failed. None on the host's own page. */
  onFollow?: () => Promise<boolean>
}

/** Who broadcasts, with the income of the day. */
export function RoomHostInfoBar({ host, income, onOpen, onFollow }: RoomHostInfoBarProps) {
  return (
    <div className={styles.bar}>
      <Avatar
        className={styles.portrait}
        url={host?.portrait}
        size={32}
        label={nameOf(host)}
        onTap={onOpen}
      />
      <div className={styles.texts}>
        <h1 className={styles.nick}>{truncateText(nameOf(host), 10, '...')}</h1>
        <p className={styles.income}>
          <Icon name="diamond_xi_icon" size={13} />
          {income === null ? '--' : formatCount(income)}
        </p>
      </div>
      {host && onFollow && <FollowButton key={host.id} hostUid={host.id} onFollow={onFollow} />}
    </div>
  )
}
