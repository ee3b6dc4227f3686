/*
 * Lays out avatars, badges and name rows with fixed sample users, so that their looks can be
 * compared side by side. Nothing here keeps state or loads data: People draws the sections from
 * literals and puts Avatars at the top. The values are spread over short and long names, low and
 * high levels, and missing pictures or users.
 */
import { LevelBadge, LevelNameRow, NobleLevelBadge, UserLevelBadge } from '../../src/ui/people/level_badges'
import { LiveTag } from '../../src/ui/people/live_tag'
import { UnreadCountBubble } from '../../src/ui/people/unread_count_bubble'
import {
  GenderAgeBadge,
  GenderAndLevelTag,
  GenderIcon,
  HoneyFriendIcon,
  NewUserRankIcon,
  UserNameAndGenderColumn,
} from '../../src/ui/people/user_badges'
import { Avatar } from '../../src/ui/pictures/avatar'
import { Icon } from '../../src/ui/pictures/icon'
import { RippleRingsView } from '../../src/ui/pictures/ripple_rings_view'
import styles from './gallery.module.css'
import { face, Samples } from './samples'

/**
 * Serves two icons at once, which is why it carries both the friend mark and the new-user mark.
 */
const friend = { is_private_friend: true, new_user: 1 }

/**
 * The first group varies size, ring and label, and ends with an empty url and the path
 * /nowhere.png, for the look without a usable portrait. The second lays children over the picture.
 */
function Avatars() {
  // Rank 1 uses face 5 and audience_border_1, rank 3 face 7 and audience_border_3. The border is
  // 36 wide over an avatar of 32, so an offset of -2 lets it stand out by 2 on either side; being
  // 44 high, it reaches 10 below.
  return (
    <>
      <Samples title="头像">
        <Avatar url={face(1)} size={60} />
        <Avatar url={face(2)} size={54} ring="#ffba4a" ringWidth={1.5} />
        <Avatar url={face(3)} size={40} label="阿澈弹吉他" onTap={() => {}} />
        <Avatar url="" size={40} />
        <Avatar url="/nowhere.png" size={32} />
      </Samples>
      <Samples title="头像上面">
        <Avatar url={face(4)} size={54}>
          <span style={{ position: 'absolute', right: 0, bottom: 0 }}>
            <GenderIcon user={{ gender: 0 }} />
          </span>
        </Avatar>
        {[1, 2, 3].map(rank => (
          <Avatar key={rank} url={face(4 + rank)} size={32}>
            <span style={{ position: 'absolute', top: -2, left: -2 }}>
              <Icon name={`audience_border_${rank}`} size={[36, 44]} fit="fill" />
            </span>
          </Avatar>
        ))}
        <div className={styles.live}>
          <RippleRingsView size={75} />
          <Avatar url={face(8)} size={50} label="糖糖爱跳舞，直播中" onTap={() => {}}>
            <LiveTag />
          </Avatar>
        </div>
      </Samples>
    </>
  )
}

/**
 * The lists of levels must hold no number twice, because the number is also the React key.
 */
export function People() {
  // The null user shows what a name row does before a user is known. Ages are strings here and run
  // from "0" to three digits, and the unread totals 1, 12 and 120 try one, two and three digits.
  // Noble levels start at 1, so place 0 becomes level 1 and place 17 level 18; the fixed order is
  // what makes the place usable as a key.
  return (
    <>
      <Avatars />
      <Samples title="名字旁边">
        <GenderAndLevelTag user={{ gender: 1, level: 45, zlevel: 32 }} />
        <UserNameAndGenderColumn user={{ id: 2001, nick: '小星星⭐️在唱歌', gender: 0, level: 12 }} />
        <LevelNameRow user={{ id: 7, nick: '一个名字特别特别特别特别长的主播小仙女🧚‍♀️', zlevel: 81 }} />
        <LevelNameRow user={null} />
      </Samples>
      <Samples title="性别与标记">
        <GenderAgeBadge age="0" gender={0} />
        <GenderAgeBadge age="26" gender={0} />
        <GenderAgeBadge age="26" gender={1} />
        <GenderAgeBadge age="102" gender={1} />
        <GenderIcon user={{ gender: 1 }} />
        <GenderIcon user={{ gender: 0 }} />
        <HoneyFriendIcon user={friend} />
        <NewUserRankIcon user={friend} nobleIconShown={false} guardType={0} />
        {[1, 12, 120].map(total => (
          <UnreadCountBubble key={total} total={total} />
        ))}
      </Samples>
      <Samples title="等级">
        {[0, 9, 20, 35, 48, 60, 77, 88, 99, 150].map(level => (
          <UserLevelBadge key={level} level={level} height={16} />
        ))}
      </Samples>
      <Samples title="主播等级">
        {[1, 19, 20, 45, 66, 80, 100].map(zlevel => (
          <span key={zlevel} style={{ display: 'flex', gap: 6 }}>
            <LevelBadge user={{ zlevel }} height={17} />
            <LevelBadge user={{ zlevel }} height={15} width={30} />
          </span>
        ))}
      </Samples>
      <Samples title="贵族">
        {Array.from({ length: 18 }, (_, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the level is the place
          <NobleLevelBadge key={place} level={place + 1} />
        ))}
      </Samples>
    </>
  )
}
