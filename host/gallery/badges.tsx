/*
 * Lays out the level, noble, gender and name badges in titled sections, with fixed sample users
 * and no state. The samples mix ordinary values with extremes, so that changes in a badge's look
 * or width can be compared side by side. Some badges take a bare number, others a user object with
 * only the fields given here.
 */
import { LevelBadge, LevelNameRow, NobleLevelBadge, UserLevelBadge } from '../../src/ui/people/level_badges'
import {
  CloseFriendIcon,
  GenderAgeBadge,
  GenderAndLevelTag,
  GenderIcon,
  NewUserRankIcon,
  UserNameAndGenderColumn,
} from '../../src/ui/people/user_badges'
import { Section } from './section'

/**
 * Serves two icons at once: each is given the same object with both marks set.
 */
const friend = { is_private_friend: true, new_user: 1 }

/**
 * The noble levels run from 1 to 18, as the place in the array starts at 0. The long nick ends in
 * an emoji joined from several code points, and the last row gets no user at all.
 */
export function Badges() {
  return (
    <>
      <Section title="等级">
        {[0, 9, 20, 35, 48, 60, 77, 88, 99, 150].map(level => (
          <UserLevelBadge key={level} level={level} height={16} />
        ))}
      </Section>
      <Section title="主播等级">
        {[1, 19, 20, 45, 66, 80, 100].map(zlevel => (
          <span key={zlevel} style={{ display: 'flex', gap: 6 }}>
            <LevelBadge user={{ zlevel }} height={17} />
            <LevelBadge user={{ zlevel }} height={15} width={30} />
          </span>
        ))}
      </Section>
      <Section title="贵族">
        {Array.from({ length: 18 }, (_, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the level is the place
          <NobleLevelBadge key={place} level={place + 1} />
        ))}
      </Section>
      <Section title="性别与标记">
        <GenderAgeBadge age="0" gender={0} />
        <GenderAgeBadge age="26" gender={0} />
        <GenderAgeBadge age="26" gender={1} />
        <GenderAgeBadge age="102" gender={1} />
        <GenderIcon user={{ gender: 1 }} />
        <GenderIcon user={{ gender: 0 }} />
        <CloseFriendIcon user={friend} />
        <NewUserRankIcon user={friend} nobleIconShown={false} guardType={0} />
      </Section>
      <Section title="名字旁边">
        <GenderAndLevelTag user={{ gender: 1, level: 45, zlevel: 32 }} />
        <UserNameAndGenderColumn user={{ nick: '小星星⭐️在唱歌', gender: 0, level: 12 }} />
        <LevelNameRow user={{ nick: '一个名字特别特别特别特别长的主播小仙女🧚‍♀️', zlevel: 81 }} />
        <LevelNameRow user={null} />
      </Section>
    </>
  )
}
