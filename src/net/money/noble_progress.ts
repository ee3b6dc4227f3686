import type { NobleLevelProgress } from './noble_records'

/** Where a user is on the way to the next noble rank, or at its end. Shares are from 0 to 1. */
export interface NobleProgress {
  value: number
  /** What counts so far. */
  reached: number
  /** What the next rank takes; 0 at the top. */
  promotion: number
  /** What must be reached to keep the rank, if anything. */
  maintain: number
  keepRatio: number
}

/** Null for somebody who has spent nothing. */
export function nobleProgressOf(info: NobleLevelProgress | null): NobleProgress | null {
  const { exp, promotion, rexp, maintain, maxExp } = info ?? {}
  const end = promotion || maxExp || 0
  if (!exp || end <= 0) return null
  const reached = rexp ?? 0
  return {
    value: Math.min(1, reached / end),
    reached,
    promotion: promotion ?? 0,
    maintain: maintain ?? 0,
    keepRatio: Math.min(1, (maintain ?? 0) / end),
  }
}
