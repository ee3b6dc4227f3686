import { chance } from './chance'
import { ranks } from './nobles'
import type { User } from './user'

/** Whoever gives more in a month is a noble. */
const most = 6500

/** The diamonds that somebody gives in a month: enough for their rank, and a part of what they have given in all. */
export function spendingOf({ id, noble, consume }: Pick<User, 'id' | 'noble' | 'consume'>): number {
  const price = ranks[noble.level - 1]?.price
  return price
    ? price * (1.05 + chance(id, 9) * 0.15)
    : Math.min(most, consume / 5) * (0.3 + chance(id, 9) * 0.7)
}

/** What a noble has given by now: the rank is some months old. */
export const nobleConsume = (id: number, level: number): number =>
  Math.round((ranks[level - 1]?.price ?? 0) * (4 + chance(id, 10) * 2))
