import { chance } from './chance'
import type { Film } from './user'

/** The broadcaster whom each film shows, in the order of the files. The seventh shows a cat, which many have. */
const stars = [2001, 2003, 2008, 2014, 2010, 2030, 0, 0, 2012, 2021, 2028, 2033, 2038, 2042, 2049, 2057, 2064]
const cat = 6
/** Those that last a second longer than the others. */
const long = [1, 4]

/** The films in somebody's album: most people have none. */
export function filmsOf(uid: number, site: string): Film[] {
  const own = stars.indexOf(uid)
  const index = own < 0 && (uid < 2000 || chance(uid, 7) < 0.1) ? cat : own
  if (index < 0) return []
  const file = `${site}films/f${String(index + 1).padStart(2, '0')}`
  const size = { angle: 0, width: 540, height: 960 }
  return [
    { ...size, duration: long.includes(index) ? 6000 : 5000, cover: `${file}.webp`, url: `${file}.mp4` },
  ]
}
