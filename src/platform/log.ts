import { hostPort } from './host/host_port'

const CHANNEL = 'norta_log'

/** What must not be written to a log that can be uploaded. */
const SECRETS =
  /session|token|code|password|phone|mobile|real_?name|cert_?no|card_?id|open_?id|union_?id|^name$|noncestr|sign|captcha/i

/** Writes a line to the host's log. It does not wait, and a failure of the log is nobody's concern. */
export function nativeLogInfo(text: string): void {
  hostPort.call(CHANNEL, 'i', text).catch(() => {})
}

export const logInfo = nativeLogInfo

export function nativeLogDebug(text: string): void {
  hostPort.call(CHANNEL, 'd', text).catch(() => {})
}

export function nativeLogError(text: string): void {
  hostPort.call(CHANNEL, 'e', text).catch(() => {})
}

const told = new Set<string>()

/** For what may fail again and again: tells of it once in the app's run. */
export function logErrorOnce(text: string): void {
  if (told.has(text)) return
  told.add(text)
  nativeLogError(text)
}

/** The text of a service's answer for a log line, without tokens, codes, sessions, names and identity numbers. */
export function loggable(value: unknown): string {
  return JSON.stringify(value, (key, part) => {
    if (typeof part === 'bigint') return String(part)
    return SECRETS.test(key) && part !== null && typeof part !== 'object' ? '***' : part
  })
}
