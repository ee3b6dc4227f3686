import { formatDay } from './common_util'

/** When a room manager muted, kicked or appointed someone; `seconds` since 1970, empty for none. */
export function formatOperationDate(seconds: number | null | undefined): string {
  return seconds ? `操作: ${formatDay(new Date(seconds * 1000))}` : ''
}
