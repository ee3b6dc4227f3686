import type { Broadcaster, RoomKind } from './cast'

/** Marks on a room's cover: what the host does, what happens in the room, and how busy it is. */
export type RoomLabel = Partial<
  Record<'a_user_tag' | 'c_play_tag' | 'g_hot_tag', { bg_img: string; text: string }>
>

/** In these rooms listeners choose songs, or are asked to talk. */
const plays: Partial<Record<RoomKind, 'song' | 'chat'>> = {
  sing: 'song',
  music: 'song',
  chat: 'chat',
  talk: 'chat',
}

/** The badge of last week's best. It takes the corner of the host's own tag. */
export const weekStar = (site: string) => ({ week_star_url: `${site}tags/week_star.png` })

export function roomLabel(
  site: string,
  { user, kind }: Broadcaster,
  place: number,
  isWeekStar: boolean,
): RoomLabel {
  const tag = (file: string, text = '') => ({ bg_img: `${site}tags/${file}`, text })
  const label: RoomLabel = {}
  if (place % 3 === 1 && !isWeekStar) label.a_user_tag = tag('corner.png', user.profession.slice(0, 4))
  const play = plays[kind]
  if (play) label.c_play_tag = tag(`${play}.png`)
  if (place < 8) label.g_hot_tag = tag('hot.svga')
  return label
}
