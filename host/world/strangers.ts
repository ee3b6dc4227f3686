import { chance, chosen } from './chance'
import { details, faceOf } from './details'
import { madeUpName } from './names'
import { makeUser, type User } from './user'
import { cities, signatures } from './viewers'

/** One of the million whom nobody knows by name: made when somebody looks, and the same each time. */
export function makeStranger(id: number, site: string): User {
  return makeUser({
    ...details(id, site),
    id,
    nick: madeUpName(id % 100_000),
    gender: id % 2,
    birth: `${1980 + Math.floor(chance(id, 3) * 25)}-${String(1 + (id % 12)).padStart(2, '0')}-08`,
    location: chosen(cities, id),
    portrait: faceOf(id, id % 2, site),
    description: chance(id, 5) < 0.4 ? '' : chosen(signatures, id),
    level: 1 + Math.floor(chance(id, 6) ** 2 * 30),
  })
}
