import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { Marquee } from '../../ui/marquee'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './prizes.module.css'

interface PrizeWinBroadcastProps {
  winner: UserInfoModel | null
  /** The broadcaster in whose room it was. */
  owner: UserInfoModel | null
  onTap: () => void
}

/** Tells everybody who has won a big prize, and where. */
export function PrizeWinBroadcast({ winner, owner, onTap }: PrizeWinBroadcastProps) {
  return (
    <button type="button" className={styles.broadcast} onClick={onTap}>
      <Icon name="win_broadcast_bg_rotation" size={300} className={styles.light} />
      <span className={styles.news}>
        <Icon name="win_broadcast_bg" className={styles.ground} />
        <span className={styles.portraits}>
          <Portrait user={winner} />
          <Portrait user={owner} />
        </span>
        <Marquee delay={600} className={styles.words}>
          <span>恭喜</span>
          <span className={styles.name}>{nameOf(winner)}</span>
          <span>在</span>
          <span className={styles.name}>{nameOf(owner)}</span>
          <span>的直播间中得超大奖</span>
        </Marquee>
      </span>
    </button>
  )
}

function Portrait({ user }: { user: UserInfoModel | null }) {
  return (
    <NetworkImage
      className={styles.portrait}
      url={user?.portrait}
      width={36}
      height={36}
      fallback="default_head_rect"
    />
  )
}
