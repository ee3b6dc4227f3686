import { truncateText } from '../../base/utils/common_util'
import { formatCount } from '../../base/utils/format_count'
import type { UserInfoModel } from '../../models/user_info_model'
import { FollowButton } from '../../ui/people/follow_button'
import { buildAvatar, localAssetImage } from '../../ui/pictures/network_image'
import styles from './host_info_bar.module.css'

export interface RoomHostInfoBarProps {
  host: UserInfoModel | null
  /** The diamonds of today. */
  income: number
  /** Follows the host; false when that failed. None on the host's own page. */
  onFollow?: () => Promise<boolean>
}

/** Who broadcasts, with the income of the day. */
export function RoomHostInfoBar({ host, income, onFollow }: RoomHostInfoBarProps) {
  return (
    <div className={styles.bar}>
      {buildAvatar(host?.portrait, 32, { borderWidth: 0 })}
      <div className={styles.texts}>
        <h1 className={styles.nick}>{truncateText(host?.nick, 10, '...')}</h1>
        <p className={styles.income}>
          {localAssetImage('diamond_xi_icon', { width: 13, height: 13 })}
          {formatCount(income)}
        </p>
      </div>
      {host && onFollow && <FollowButton key={host.id} hostUid={host.id} onFollow={onFollow} />}
    </div>
  )
}
