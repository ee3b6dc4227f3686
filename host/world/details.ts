import { chance, chosen, chosenFew } from './chance'
import { filmsOf } from './films'
import { tagsOf } from './tags'
import type { User } from './user'

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** Pictures of daily life serve everyone's album. */
const moments = [
  ...Array.from({ length: 16 }, (_, index) => `album/m${twoDigits(index + 1)}.webp`),
  ...[1, 3, 5, 6, 7, 8, 9, 10, 12].map(number => `gallery/g${twoDigits(number)}.jpg`),
]
const educations = ['高中', '专科', '本科', '本科', '硕士', '博士及以上']
const emotions = ['单身', '恋爱中', '已婚', '保密']

/** Two of three show their face; the others a thing that they like, or nothing. */
export function faceOf(uid: number, gender: number, site: string): string {
  const roll = chance(uid, 4)
  // Women and men lie there by turns.
  if (roll < 0.66) return `${site}people/v${twoDigits(1 + gender + 2 * Math.floor(chance(uid, 5) * 16))}.webp`
  return roll < 0.92 ? site + chosen(moments, uid, 6) : ''
}

/** What a broadcaster keeps for close friends: one in eight has nothing yet. */
export function secretsOf(uid: number, site: string, own: string[]) {
  if (uid % 8 === 4) return {}
  const pictures = [...own, ...chosenFew(3 + Math.floor(chance(uid, 8) * 5), moments, uid, 8)]
  return {
    private_albums: pictures.map(name => site + name),
    private_videos: filmsOf(uid, site),
  } satisfies Partial<User>
}

/** What a profile tells beside name and face: the same for an id at every start. `own` are pictures of that person. */
export function details(uid: number, site: string, own: string[] = []) {
  const pictures = [...own, ...chosenFew(3 + Math.floor(chance(uid) * 4), moments, uid)]
  return {
    education: chosen(educations, uid, 1),
    emotion: chosen(emotions, uid, 2),
    like_tags: tagsOf(uid),
    videos: filmsOf(uid, site),
    albums: pictures.map(name => site + name),
  } satisfies Partial<User>
}
