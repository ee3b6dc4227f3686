import { ageFromBirthDate } from '../../models/birth_date'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { Icon } from '../pictures/icon'
import { LevelBadge, UserLevelBadge } from './level_badges'
import styles from './user_badges.module.css'

type Gendered = Pick<UserInfoModel, 'gender'> | null | undefined

/** The gender's sign and the age on its colour. Whoever is not known to be female counts as male here. */
export function GenderAgeBadge({ age, gender }: { age: string; gender: number | null | undefined }) {
  const isFemale = gender === 0
  return (
    <span className={`${styles.age} ${isFemale ? styles.female : styles.male}`}>
      <Icon name={isFemale ? 'female_gender' : 'male_gender'} size={8} />
      {age}
    </span>
  )
}

/** The same on a profile, with round ends. Whoever is not known to be male counts as female here. */
export function GenderAgeChip(props: { user: Pick<UserInfoModel, 'gender' | 'birth'>; height?: number }) {
  const { user, height = 18 } = props
  const isMale = user.gender === 1
  const style = { minWidth: 2 * height, height, fontSize: 0.7 * height }
  return (
    <span className={`${styles.chip} ${isMale ? styles.male : styles.female}`} style={style}>
      <Icon name={isMale ? 'gender_male' : 'gender_female'} size={0.717 * height} />
      {ageFromBirthDate(user.birth)}
    </span>
  )
}

/** A round sign, to lie over an avatar's edge. */
export function GenderIcon({ user }: { user: Gendered }) {
  const isMale = user?.gender === 1
  return (
    <span className={`${styles.gender} ${styles.genderCircle} ${isMale ? styles.male : styles.female}`}>
      <Icon name={isMale ? 'gender_male' : 'gender_female'} size={12.91} />
    </span>
  )
}

/** Gender and level. */
function GenderBadgeRow({ user }: { user: Pick<UserInfoModel, 'gender' | 'level'> | null | undefined }) {
  const isMale = user?.gender === 1
  return (
    <span className={styles.row}>
      <span className={styles.gender} style={{ background: isMale ? 'var(--male)' : 'var(--female)' }}>
        <Icon name={isMale ? 'gender_male' : 'gender_female'} size={13} />
      </span>
      <UserLevelBadge level={user?.level} height={17} />
    </span>
  )
}

/** Gender, level and the level as a broadcaster. */
export function GenderAndLevelTag(props: {
  user: Pick<UserInfoModel, 'gender' | 'level' | 'zlevel'> | null | undefined
}) {
  return (
    <span className={styles.row}>
      <GenderBadgeRow user={props.user} />
      <LevelBadge user={props.user} height={17} width={30} />
    </span>
  )
}

/** The nick above gender and level. */
export function UserNameAndGenderColumn(props: {
  user: Pick<UserInfoModel, 'id' | 'nick' | 'gender' | 'level'> | null | undefined
}) {
  return (
    <span className={styles.nameColumn}>
      <span className={styles.nick}>{nameOf(props.user)}</span>
      <GenderBadgeRow user={props.user} />
    </span>
  )
}

/** Marks the viewer's close friend. */
export function HoneyFriendIcon({
  user,
}: {
  user: Pick<UserInfoModel, 'is_private_friend'> | null | undefined
}) {
  if (!user?.is_private_friend) return null
  return <Icon className={styles.honeyFriend} name="honey_friend_icon" size={[18, 17]} fit="cover" />
}

interface NewUserRankIconProps {
  user: Pick<UserInfoModel, 'new_user'> | null | undefined
  /** Whether a noble's badge is shown beside it. */
  nobleIconShown: boolean
  guardType: number | null | undefined
}

/** Marks a new user, unless a guard's row already shows a noble's badge. */
export function NewUserRankIcon({ user, nobleIconShown, guardType }: NewUserRankIconProps) {
  if (user?.new_user !== 1 || (nobleIconShown && guardType === 1)) return null
  return <Icon className={styles.newUser} name="new_user_rank" size={15} />
}
