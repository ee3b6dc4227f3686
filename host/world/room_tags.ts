import type { User } from './user'

/** Marks on a room's cover: what the host does, what happens in the room, and how busy it is. */
export type RoomLabel = Partial<
  Record<'a_user_tag' | 'c_play_tag' | 'g_hot_tag', { bg_img: string; text: string }>
>

const weekStars = [0, 4, 9]

/** The badge of this week's best, or nothing. It takes the corner of the host's own tag. */
export const weekStar = (site: string, place: number) =>
  weekStars.includes(place) ? { week_star_url: `${site}tags/week_star.png` } : {}

export function roomLabel(site: string, { profession }: User, place: number): RoomLabel {
  const tag = (file: string, text = '') => ({ bg_img: `${site}tags/${file}`, text })
  const label: RoomLabel = {}
  if (place % 3 === 1 && !weekStars.includes(place))
    label.a_user_tag = tag('corner.png', profession.slice(0, 4))
  if (/歌手|音乐|吉他|演奏/.test(profession)) label.c_play_tag = tag('song.png')
  if (/主持|电台|咨询|声优/.test(profession)) label.c_play_tag = tag('chat.png')
  if (place < 8) label.g_hot_tag = tag('hot.svga')
  return label
}
