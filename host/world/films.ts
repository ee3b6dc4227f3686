import { chance } from './chance'
import type { Film } from './user'

/** Seconds of each film, in the order of their files. */
const lengths = [5, 6, 5, 5, 6, 5, 5]
/** Whom they show. The last one shows a cat, which many have. */
const stars = [2001, 2003, 2008, 2014, 2010, 2030]
const cat = 6

/** The films in somebody's album: most people have none. */
export function filmsOf(uid: number, site: string): Film[] {
  const own = stars.indexOf(uid)
  const index = own < 0 && (uid < 2000 || chance(uid, 7) < 0.2) ? cat : own
  if (index < 0) return []
  const file = `${site}films/f0${index + 1}`
  const size = { angle: 0, width: 540, height: 960 }
  return [{ ...size, duration: (lengths[index] ?? 5) * 1000, cover: `${file}.webp`, url: `${file}.mp4` }]
}
