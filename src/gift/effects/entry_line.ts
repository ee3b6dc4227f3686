import { charactersOf, parseHexColor } from '../../base/utils/common_util'
import { type MsgSpan, nameOf } from '../../models/user_info_model'
import { nobleIconUrl } from '../../ui/people/level_badges'
import { localImageUrl } from '../../ui/pictures/image_url'
import { openPicture } from './slot_picture'

const HEIGHT = 50
const GAP = 5
const WORDS = '进入直播间'
/** Between the name and the words. */
const SPACE = 8

interface Badge {
  height: number
  /** Without it the picture's own shape decides. */
  width?: number
  url: string | null | undefined
  /** Shown where fewer than three others are. */
  isExtra?: boolean
}

/** Who somebody is. */
export function entryBadges({ user, guard_type, rank_spe_effect: rank }: MsgSpan): Badge[] {
  const sign = { width: 32, height: 32 }
  const badges: Badge[] = []
  const nobleIcon = nobleIconUrl(user?.noble)
  if (nobleIcon) badges.push({ height: 36, url: nobleIcon })
  if (guard_type === 1) badges.push({ ...sign, url: localImageUrl('guide_icon') })
  if (rank?.is_done) {
    const url = localImageUrl(`${rank.rank_type}_level_${(rank.rank ?? 0) + 1}`)
    badges.push({ width: 60, height: 30, url })
  }
  const extra = { ...sign, isExtra: true }
  if (user?.is_private_friend) badges.push({ ...extra, url: localImageUrl('honey_friend_icon') })
  if (user?.new_user === 1) badges.push({ ...extra, url: localImageUrl('new_user_chat') })
  return badges
}

/** Those whose pictures have come, with them. */
export function shownBadges<Picture>(badges: Badge[], pictures: (Picture | null)[]): [Badge, Picture][] {
  const shown: [Badge, Picture][] = []
  for (const [place, badge] of badges.entries()) {
    const picture = pictures[place]
    if (picture && !(badge.isExtra && shown.length >= 3)) shown.push([badge, picture])
  }
  return shown
}

/** Draws badges, name and what happens into a line of this width. */
export async function drawEntryLine(person: MsgSpan, width: number): Promise<HTMLCanvasElement> {
  const badges = entryBadges(person)
  const pictures = await Promise.all(badges.map(({ url }) => openPicture(url)))
  const canvas = Object.assign(document.createElement('canvas'), { width, height: HEIGHT })
  const brush = canvas.getContext('2d')
  if (!brush) return canvas
  let x = 0
  for (const [badge, picture] of shownBadges(badges, pictures)) {
    const wide = badge.width ?? (badge.height * picture.width) / picture.height
    brush.drawImage(picture, x, (HEIGHT - badge.height) / 2, wide, badge.height)
    x += wide + GAP
  }
  for (const picture of pictures) picture?.close()
  brush.font = `500 24px ${getComputedStyle(document.body).fontFamily}`
  brush.textBaseline = 'middle'
  Object.assign(brush, { shadowColor: 'rgb(0 0 0 / 38%)', shadowOffsetY: 1 })
  const widthOf = (text: string) => brush.measureText(text).width
  const name = shortened(nameOf(person.user), width - x - SPACE - widthOf(WORDS), widthOf)
  brush.fillStyle = parseHexColor(person.user?.noble?.nick_color, '#fffa71')
  brush.fillText(name, x, HEIGHT / 2)
  brush.fillStyle = 'rgb(255 255 255 / 70%)'
  brush.fillText(WORDS, x + widthOf(name) + SPACE, HEIGHT / 2)
  return canvas
}

/** A long name loses its end, so that what follows can be read. */
function shortened(name: string, room: number, widthOf: (text: string) => number): string {
  if (widthOf(name) <= room) return name
  // No line holds more, and one by one a thousand take long.
  const letters = charactersOf(name.slice(0, 100))
  while (letters.length > 1 && widthOf(`${letters.join('')}…`) > room) letters.pop()
  return `${letters.join('')}…`
}
