const day = 24 * 60 * 60 * 1000

/** "2026-01-31" on this phone's calendar; texts sort as their days do. */
export function dayText(daysAgo = 0): string {
  // Swedes write dates like this.
  return new Date(Date.now() - daysAgo * day).toLocaleDateString('sv')
}

export const monthText = (): string => dayText().slice(0, 7)

/** The last second of the day that comes so many days after today. */
export function endOfDay(daysFromNow: number): number {
  return Math.floor(new Date().setHours(24 * (daysFromNow + 1), 0, 0, 0) / 1000) - 1
}
