import type { UserInfoModel } from '../../models/user_info_model'
import { localAssetImage } from '../pictures/network_image'
import { buildLevelBadge, UserLevelBadge } from './level_badges'
import styles from './user_badges.module.css'

type Gendered = Pick<UserInfoModel, 'gender'> | null | undefined

/** The gender's sign and the age on its colour. Whoever is not known to be female counts as male here. */
export function GenderAgeBadge({ age, gender }: { age: string; gender: number | null | undefined }) {
  const isFemale = gender === 0
  return (
    <span className={`${styles.age} ${isFemale ? styles.female : styles.male}`}>
      {localAssetImage(isFemale ? 'female_gender' : 'male_gender', { width: 8, height: 8 })}
      {age}
    </span>
  )
}

/** A round sign, to lie over an avatar's edge. */
export function buildGenderIcon(user: Gendered) {
  const isMale = user?.gender === 1
  return (
    <span className={`${styles.gender} ${styles.genderCircle} ${isMale ? styles.male : styles.female}`}>
      {localAssetImage(isMale ? 'gender_male' : 'gender_female', { width: 12.91, height: 12.91 })}
    </span>
  )
}

function SquareGenderBadge({ user }: { user: Gendered }) {
  const isMale = user?.gender === 1
  return (
    <span className={styles.gender} style={{ background: isMale ? 'var(--male)' : 'var(--female)' }}>
      {localAssetImage(isMale ? 'gender_male' : 'gender_female', { width: 13, height: 13 })}
    </span>
  )
}

/** Gender and level. */
export function buildGenderBadgeRow(user: Pick<UserInfoModel, 'gender' | 'level'> | null | undefined) {
  return (
    <span className={styles.row} style={{ gap: 4 }}>
      <SquareGenderBadge user={user} />
      <UserLevelBadge level={user?.level} height={17} />
    </span>
  )
}

/** Gender, level and the level as a broadcaster. */
export function buildGenderAndLevelTag(
  user: Pick<UserInfoModel, 'gender' | 'level' | 'zlevel'> | null | undefined,
) {
  return (
    <span className={styles.row} style={{ gap: 4 }}>
      {buildGenderBadgeRow(user)}
      {buildLevelBadge(user, 15, { width: 30 })}
    </span>
  )
}

/** The nick above gender and level. */
export function buildUserNameAndGenderColumn(
  user: Pick<UserInfoModel, 'nick' | 'gender' | 'level'> | null | undefined,
) {
  return (
    <span className={styles.nameColumn}>
      <span className={styles.nick}>{user?.nick}</span>
      {buildGenderBadgeRow(user)}
    </span>
  )
}

/** Marks the viewer's close friend. */
export function buildCloseFriendIcon(user: Pick<UserInfoModel, 'is_private_friend'> | null | undefined) {
  if (!user?.is_private_friend) return null
  return (
    <span style={{ marginLeft: 2 }}>
      {localAssetImage('honey_friend_icon', { width: 18, height: 17, fit: 'cover' })}
    </span>
  )
}

/** Marks a new user, unless a guard's row already shows a noble's badge. */
export function buildNewUserRankIcon(
  nobleIconShown: boolean,
  guardType: number | null | undefined,
  user: Pick<UserInfoModel, 'new_user'> | null | undefined,
) {
  if (user?.new_user !== 1 || (nobleIconShown && guardType === 1)) return null
  return <span style={{ marginLeft: 3 }}>{localAssetImage('new_user_rank', { width: 15, height: 15 })}</span>
}
