const day = 24 * 60 * 60 * 1000

/** "2026-01-31" on this phone's calendar; texts sort as their days do. */
export function dayText(daysAgo = 0): string {
  // Swedes write dates like this.
  return new Date(Date.now() - daysAgo * day).toLocaleDateString('sv')
}

export const monthText = (): string => dayText().slice(0, 7)

/** 20260131 for "2026-01-31". */
export const dayNumber = (text: string): number => Number(text.replaceAll('-', ''))

/** The days from so many ago until so many ago. */
export const daysAgo = (first: number, last: number): string[] =>
  Array.from({ length: first - last + 1 }, (_, place) => dayText(first - place))

/** The days of a month, "2026-01", that have come by now. */
export function daysOfMonth(month: string): string[] {
  const [year = 0, number = 0] = month.split('-').map(Number)
  const length = new Date(year, number, 0).getDate()
  const days = Array.from({ length }, (_, place) => `${month}-${String(place + 1).padStart(2, '0')}`)
  return days.filter(text => text <= dayText())
}

/** The last second of the day that comes so many days after today. */
export function endOfDay(daysFromNow: number): number {
  return Math.floor(new Date().setHours(24 * (daysFromNow + 1), 0, 0, 0) / 1000) - 1
}
