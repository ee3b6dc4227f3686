import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { LongList } from '../../ui/lists/long_list'
import { NobleIcon, UserLevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { HoneyFriendFansPageState } from './honey_friend_fans_page_state'
import { ExpiryText, HoneyFriendList } from './honey_friend_list'
import styles from './honey_friend_pages.module.css'
import { Rule } from './honey_friend_texts'

/** Those who have opened the user's tier. */
export const HoneyFriendFansPage = observer(function HoneyFriendFansPage() {
  const { list, openProfile } = usePageState(parent => new HoneyFriendFansPageState(parent))
  return (
    <HoneyFriendList
      title="我的蜜友"
      rule={Rule.HoneyFriend}
      list={list}
      picture="honey_friend_no_data"
      emptyText="还没有用户成为您的蜜友，快去号召大家开通吧！"
    >
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={75}>
        {({ user, expire_time }) => (
          <div className={styles.row}>
            <Avatar
              url={user?.portrait}
              size={45}
              label={`${nameOf(user)}的头像`}
              onTap={() => user && openProfile(user.id)}
            />
            <div className={styles.person}>
              <span className={styles.nick}>{nameOf(user)}</span>
              <span className={styles.badges}>
                <UserLevelBadge level={user?.level} height={16} />
                <NobleIcon user={user} height={19} />
              </span>
            </div>
            <ExpiryText seconds={expire_time} />
          </div>
        )}
      </LongList>
    </HoneyFriendList>
  )
})
