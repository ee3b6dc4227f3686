export const highest = 100

/** A level takes a hundred points more than the one before it. Every diamond given is a point. */
const pointsTo = (level: number) => 50 * (level - 1) * (level + 2)

/** Points within a level: how many somebody has, and how many it takes. */
export function progress(points: number): { level: number; current: number; total: number } {
  let level = 1
  while (level < highest && points >= pointsTo(level + 1)) level++
  const total = 100 * (level + 1)
  return { level, current: Math.min(total, points - pointsTo(level)), total }
}

/** The fans that a broadcaster's level takes. */
export const fansFor = (level: number): number => (level > 1 ? 16 * level ** 2 : 0)

export const broadcasterLevel = (fans: number): number =>
  Math.min(highest, Math.max(1, Math.floor(Math.sqrt(fans / 16))))

/** What somebody of this level may have given by now. */
export const diamondsAt = (level: number): number => pointsTo(level) + ((level * 37) % (100 * (level + 1)))
