import { formatDay } from './common_util'

/** "2026-01", as services name a month. */
export function monthText(date: Date): string {
  return formatDay(date).slice(0, 7)
}
