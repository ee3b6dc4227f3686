const HOUR = 3_600_000
const DAY = 24 * HOUR

const pad = (part: number) => String(part).padStart(2, '0')
const clock = (date: Date) => `${pad(date.getHours())}:${pad(date.getMinutes())}`
const day = (date: Date, mark: string) => `${pad(date.getMonth() + 1)}${mark}${pad(date.getDate())}`

/** When a conversation was last written to; `seconds` since 1970. Empty for none, and for a time to come. */
export function formatConversationTime(seconds: number | null | undefined, now = Date.now()): string {
  const elapsed = now - (seconds ?? 0) * 1000
  if (!seconds || elapsed < 0) return ''
  const date = new Date(seconds * 1000)
  if (elapsed < DAY) return clock(date)
  if (elapsed < 2 * DAY) return '昨天'
  if (elapsed < 7 * DAY) return date.toLocaleDateString('zh-CN', { weekday: 'short' })
  return day(date, '-')
}

/** The time between the messages of a chat. */
export function formatChatTime(seconds: number, now = Date.now()): string {
  const date = new Date(seconds * 1000)
  return now - seconds * 1000 < DAY ? clock(date) : `${day(date, '/')} ${clock(date)}`
}
