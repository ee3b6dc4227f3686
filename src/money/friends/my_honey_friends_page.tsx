import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { LongList } from '../../ui/lists/long_list'
import { LevelNameRow } from '../../ui/people/level_badges'
import { LiveAvatar } from '../../ui/people/live_avatar'
import { ExpiryText, HoneyFriendList } from './honey_friend_list'
import styles from './honey_friend_pages.module.css'
import { Rule } from './honey_friend_texts'
import { MyHoneyFriendsPageState } from './my_honey_friends_page_state'

/** Of a row: the rings around a live portrait need room. */
const HEIGHT = 83

/** Those whose tier the user has opened, who may be live, and for how long it is paid. */
export const MyHoneyFriendsPage = observer(function MyHoneyFriendsPage() {
  const { list, openAnchor, renew } = usePageState(parent => new MyHoneyFriendsPageState(parent))
  return (
    <HoneyFriendList
      title="我开通的蜜友"
      rule={Rule.PayHoneyFriend}
      list={list}
      picture="pay_honey_friend_no_data"
      emptyText="您还没有为任何主播开通蜜友哦，快去选择心爱的主播成为她的专属蜜友吧！"
    >
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={HEIGHT}>
        {item => {
          const { user, liveid, expire_time } = item
          const name = nameOf(user)
          return (
            <div className={styles.row} style={{ height: HEIGHT }}>
              <div className={styles.face}>
                <LiveAvatar
                  user={user}
                  size={45}
                  rings={65}
                  isLive={!!liveid}
                  onTap={() => openAnchor(item)}
                />
              </div>
              <div className={styles.person}>
                <LevelNameRow user={user} />
                <ExpiryText seconds={expire_time} />
              </div>
              <Button size="small" look="yellow" label={`续费${name}的蜜友`} onTap={() => renew(item)}>
                续费
              </Button>
            </div>
          )
        }}
      </LongList>
    </HoneyFriendList>
  )
})
