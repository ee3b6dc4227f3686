import { parseHexColor } from '../../base/utils/common_util'
import type { MsgSpan } from '../../models/user_info_model'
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
}

/** Who somebody is, in at most three pictures where there is a choice. */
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
  if (badges.length < 3 && user?.is_private_friend)
    badges.push({ ...sign, url: localImageUrl('honey_friend_icon') })
  if (badges.length < 3 && user?.new_user === 1) badges.push({ ...sign, url: localImageUrl('new_user_chat') })
  return badges
}

/** Draws badges, name and what happens into a picture of this size, whose units are those of a line 50 high. */
export async function drawEntryLine(
  person: MsgSpan,
  { width, height }: { width: number; height: number },
): Promise<HTMLCanvasElement> {
  const badges = entryBadges(person)
  const pictures = await Promise.all(badges.map(({ url }) => openPicture(url)))
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const brush = canvas.getContext('2d')
  if (!brush) return canvas
  let x = 0
  for (const [place, picture] of pictures.entries()) {
    const badge = badges[place]
    if (!picture || !badge) continue
    const wide = badge.width ?? (badge.height * picture.width) / picture.height
    brush.drawImage(picture, x, (HEIGHT - badge.height) / 2, wide, badge.height)
    picture.close()
    x += wide + GAP
  }
  brush.font = `500 24px ${getComputedStyle(document.body).fontFamily}`
  brush.textBaseline = 'middle'
  Object.assign(brush, { shadowColor: 'rgb(0 0 0 / 38%)', shadowOffsetY: 1 })
  const widthOf = (text: string) => brush.measureText(text).width
  const name = shortened(person.user?.nick ?? '', width - x - SPACE - widthOf(WORDS), widthOf)
  brush.fillStyle = parseHexColor(person.user?.noble?.nick_color, '#fffa71')
  brush.fillText(name, x, HEIGHT / 2)
  brush.fillStyle = 'rgb(255 255 255 / 70%)'
  brush.fillText(WORDS, x + widthOf(name) + SPACE, HEIGHT / 2)
  return canvas
}

/** A long name loses its end, so that what follows can be read. */
function shortened(name: string, room: number, widthOf: (text: string) => number): string {
  if (widthOf(name) <= room) return name
  const letters = [...name]
  while (letters.length > 1 && widthOf(`${letters.join('')}…`) > room) letters.pop()
  return `${letters.join('')}…`
}
