import type { CSSProperties } from 'react'
import { type NobleLevelInfo, nameOf, type UserInfoModel } from '../../models/user_info_model'
import { localImageUrl } from '../pictures/image_url'
import { NetworkImage } from '../pictures/network_image'
import styles from './user_badges.module.css'

/** Levels have pictures from 1 to 100. */
export function levelPictureName(level: number | null | undefined): string {
  return `level${Math.min(Math.max(level || 1, 1), 100)}`
}

/** A broadcaster's level changes its picture every 20 levels, up to the fifth. */
export function broadcasterLevelPictureName(zlevel: number | null | undefined): string {
  return `zlevel${Math.min(Math.trunc((zlevel ?? 0) / 20) + 1, 5)}`
}

/** The address of a noble's badge, the long one where there is one. */
export function nobleIconUrl(noble: Pick<NobleLevelInfo, 'icon' | 'icon_long'> | null | undefined): string {
  return noble?.icon_long || noble?.icon || ''
}

/** The user's level. */
export function UserLevelBadge({ level, height }: { level: number | null | undefined; height: number }) {
  return (
    <img
      className={styles.picture}
      src={localImageUrl(levelPictureName(level))}
      alt={`${level || 1}级`}
      style={{ width: 2.1 * height, height }}
    />
  )
}

interface LevelBadgeProps {
  user: Pick<UserInfoModel, 'zlevel'> | null | undefined
  height: number
  width?: number
  fontSize?: number
  /** The lowest picture for a user who has none. */
  always?: boolean
}

/** The level as a broadcaster; nothing for a user who has none, unless it is shown always. */
export function LevelBadge({ user, height, width = 35, fontSize = 10, always }: LevelBadgeProps) {
  if (!user?.zlevel && !always) return null
  // Right of the icon, with a little more room in a narrow badge: two digits would reach its edge.
  const padding = `1px 0 0 ${Math.min(17, width / 2)}px`
  return <BroadcasterLevel zlevel={user?.zlevel} style={{ width, height, fontSize, padding }} />
}

/** The name and the level as a broadcaster, for lists of close friends. */
export function LevelNameRow({
  user,
}: {
  user: Pick<UserInfoModel, 'id' | 'nick' | 'zlevel'> | null | undefined
}) {
  const badge = { width: 30, height: 15, borderRadius: 2, fontSize: 10, fontStyle: 'normal', paddingLeft: 16 }
  return (
    <span className={styles.row} style={{ gap: 5 }}>
      <span className={styles.name}>{nameOf(user)}</span>
      <BroadcasterLevel zlevel={user?.zlevel} style={{ ...badge, backgroundSize: '100% 100%' }} />
    </span>
  )
}

function BroadcasterLevel({ zlevel, style }: { zlevel: number | undefined; style: CSSProperties }) {
  const picture = `url("${localImageUrl(broadcasterLevelPictureName(zlevel))}")`
  return (
    <span className={styles.broadcasterLevel} style={{ ...style, backgroundImage: picture }}>
      <span data-long={(zlevel ?? 0) > 99 || undefined}>{zlevel}</span>
    </span>
  )
}

const HIGHEST_NOBLE_LEVEL = 17

/** The noble rank; nothing for a user who has none. */
export function NobleLevelBadge({ level }: { level: number | null | undefined }) {
  if (!level || level < 0) return null
  const name = `noble_level${Math.min(level, HIGHEST_NOBLE_LEVEL)}`
  return (
    <img
      className={styles.picture}
      src={localImageUrl(name)}
      alt=""
      style={{ width: 44.1, height: 21, objectFit: 'fill' }}
    />
  )
}

interface NobleIconProps {
  user: Pick<UserInfoModel, 'noble'> | null | undefined
  height?: number
}

/** The badge that a service draws for the user's noble rank; nothing for a user who has none. */
export function NobleIcon({ user, height = 18 }: NobleIconProps) {
  const url = nobleIconUrl(user?.noble)
  if (!url) return null
  // Its own width is known only once it has come; the names beside it must not move then.
  const width = user?.noble?.icon_long ? 2.1 * height : height
  return <NetworkImage url={url} width={width} height={height} fit="contain" unscaled fallback={null} />
}
