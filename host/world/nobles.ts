import type { User } from './user'

/** A family of ranks: its name, the colour of its names, and the diamonds in a month that each rank takes. */
const families: [name: string, colour: string, prices: number[]][] = [
  ['骑士', '#8FE3FF', [10_000, 20_000, 30_000]],
  ['子爵', '#8FF0C8', [50_000, 80_000]],
  ['伯爵', '#E4D0FF', [120_000, 180_000, 250_000]],
  ['侯爵', '#FF9FD0', [400_000, 600_000]],
  ['公爵', '#FFC36B', [800_000, 1_200_000, 1_800_000]],
  ['亲王', '#FF9A7A', [2_500_000, 3_500_000]],
  ['国王', '#FFE27A', [5_000_000, 10_000_000]],
]

interface Rank {
  level: number
  family: string
  name: string
  colour: string
  price: number
}

const numerals = ['Ⅰ', 'Ⅱ', 'Ⅲ']

/** The lowest first; the first has level 1. */
export const ranks: readonly Rank[] = families
  .flatMap(([family, colour, prices]) =>
    prices.map((price, place) => ({ family, name: family + numerals[place], colour, price })),
  )
  .map((rank, index) => ({ ...rank, level: index + 1 }))

/** The rank that so many diamonds in a month make; 0 for none. */
export const rankFor = (diamonds: number): number =>
  ranks.findLast(({ price }) => price <= diamonds)?.level ?? 0

/** The diamonds in a month that keep a rank for the next one. */
export const upkeep = (level: number): number => (ranks[level - 1]?.price ?? 0) / 2

/** As the people of that rank wear it; level 0 is no rank. */
export function nobleOf(level: number, site: string): User['noble'] {
  const rank = ranks[level - 1]
  if (!rank) return { level: 0, name: '', icon: '', icon_long: '', nick_color: '' }
  const icon = new URL(`../assets/images/lvlive_noble_level${level}.png`, site).href
  return { level, name: rank.name, icon, icon_long: icon, nick_color: rank.colour }
}

/** The round picture of a rank; '' for none. */
export const crestOf = (level: number, site: string): string =>
  ranks[level - 1] ? `${site}nobles/${level}.webp` : ''

/** What the platform plays when somebody of this rank comes in: their ribbon, and what carries the highest. */
export function entranceOf(level: number, site: string): { ribbon: string; ride: string } {
  const ribbon = level > 10 ? 'duke' : level > 5 ? 'earl' : 'knight'
  const ride = level > 10 ? 'phoenix' : level > 5 ? 'car' : ''
  return {
    ribbon: `${site}entrances/${ribbon}.svga`,
    ride: ride && `${site}entrances/${ride}.svga`,
  }
}
