import type { Gift } from './gifts'

export interface Win {
  diamonds: number
  /** The best of it, in prices of the gift. */
  times: number
}

export const middlePrize = 10
export const largePrize = 50
export const greatestPrize = 500

/** How many prices of a lucky gift come back, and how many gifts of ten thousand do so. The help page says the same. */
export const prizes: readonly [times: number, chances: number][] = [
  [greatestPrize, 2],
  [largePrize, 30],
  [middlePrize, 200],
  [2, 800],
]

function draw(): number {
  let roll = Math.random() * 10_000
  for (const [times, chances] of prizes) {
    roll -= chances
    if (roll < 0) return times
  }
  return 0
}

/** Each of the gifts has its own luck. With `sure` the first wins the greatest prize. */
export function tryLuck({ price }: Gift, count: number, sure = false): Win {
  const wins = Array.from({ length: count }, (_, place) => (sure && place === 0 ? greatestPrize : draw()))
  return { diamonds: price * wins.reduce((sum, times) => sum + times, 0), times: Math.max(...wins) }
}

/** What is in a box: mostly something smaller than its price, sometimes much more. */
export function openBox({ price }: Gift, gifts: readonly Gift[]): Gift {
  const inside = gifts.filter(gift => gift.rank === 0 && gift.price > price / 4 && gift.price < price * 8)
  return inside[Math.floor(Math.random() ** 1.6 * inside.length)] as Gift
}
