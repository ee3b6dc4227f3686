/** Hours, minutes and seconds with colons between, each of two digits at least. */
export function formatSecondsAsClock(seconds: number): string {
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, Math.floor(seconds) % 60]
  return parts.map(part => String(part).padStart(2, '0')).join(':')
}
