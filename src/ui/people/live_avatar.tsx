import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { Avatar } from '../pictures/avatar'
import { RippleRingsView } from '../pictures/ripple_rings_view'
import styles from './live_avatar.module.css'
import { LiveTag } from './live_tag'

interface LiveAvatarProps {
  user: Pick<UserInfoModel, 'id' | 'nick' | 'portrait'> | null
  size: number
  isLive: boolean
  /** Across, and so the box. */
  rings?: number
  /** Leads to the live room, or else to the person. */
  onTap: () => void
}

/** Somebody's picture in a box where rings run out from it while they are live. The whole box can be tapped. */
export function LiveAvatar({ user, size, isLive, rings = 75, onTap }: LiveAvatarProps) {
  const name = nameOf(user)
  return (
    <button
      type="button"
      className={styles.face}
      style={{ width: rings, height: rings }}
      aria-label={isLive ? `${name}，直播中` : `${name}的头像`}
      onClick={onTap}
    >
      {isLive && <RippleRingsView size={rings} />}
      <Avatar url={user?.portrait} size={size}>
        {isLive && <LiveTag />}
      </Avatar>
    </button>
  )
}
