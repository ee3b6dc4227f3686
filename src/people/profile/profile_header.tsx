import { observer } from 'mobx-react-lite'
import { LevelBadge, NobleIcon, UserLevelBadge } from '../../ui/people/level_badges'
import { GenderAgeChip } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { TextLabel } from '../../ui/text_label'
import styles from './profile_header.module.css'
import type { UserProfilePageState } from './user_profile_page_state'

/** Who it is. */
export const ProfileHeader = observer(function ProfileHeader({ state }: { state: UserProfilePageState }) {
  const { face, user, isLive } = state
  return (
    <header className={styles.header}>
      <Icon className={styles.ground} name="user_home_top_bg" fit="cover" />
      <Avatar
        className={styles.avatar}
        url={face?.portrait}
        size={90}
        ring="#fff"
        label="查看头像"
        onTap={state.openAvatar}
      />
      {isLive && (
        <button
          type="button"
          className={styles.live}
          data-reach
          aria-label="进入直播间"
          onClick={state.openLive}
        >
          <Icon name="user_home_top_live" size={[65, 26]} />
        </button>
      )}
      <div className={styles.names}>
        <h1 className={styles.nick}>
          <TextLabel text={state.name} maxLines={2} />
        </h1>
        <div className={styles.badges}>
          {user?.role === 1 && (
            <Icon className={styles.manager} name="super_manager" size={[50, 18]} label="超级管理员" />
          )}
          {user && (
            <>
              <GenderAgeChip user={user} />
              <UserLevelBadge level={user.level} height={17} />
              <LevelBadge user={user} height={17} />
              <NobleIcon user={user} height={22} />
            </>
          )}
        </div>
      </div>
    </header>
  )
})
