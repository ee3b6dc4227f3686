/**
 * A colour that a service sent as "#RRGGBB", "#AARRGGBB" or the same after "0x", as a CSS colour. Other lengths are
 * read as the number that they spell, so that "#FFF" is a transparent blue.
 */
export function parseHexColor(text: string | null | undefined, fallback = '#ffffffff'): string {
  const digits = (text ?? '').toUpperCase().replaceAll('#', '').replaceAll('0X', '')
  if (!/^[0-9A-F]+$/.test(digits)) return fallback
  const argb = (digits.length === 6 ? `FF${digits}` : digits).padStart(8, '0').slice(-8)
  return `#${argb.slice(2)}${argb.slice(0, 2)}`.toLowerCase()
}

let segmenter: Intl.Segmenter | undefined

/** The characters of a text as people see them: an emoji is one, whatever it is made of. */
export function charactersOf(text: string): string[] {
  segmenter ??= new Intl.Segmenter('zh')
  return Array.from(segmenter.segment(text), ({ segment }) => segment)
}

/** The first `max` characters of a text, with the suffix when something was cut off. */
export function truncateText(text: string | null | undefined, max: number, suffix = ''): string {
  // None is shorter than one sign, and most texts fit.
  if (!text || text.length <= max) return text ?? ''
  const characters = charactersOf(text)
  return characters.length > max ? characters.slice(0, max).join('') + suffix : text
}

const LONGEST_LINE = 120
/** Emojis can be tied together without end, and count as one character. */
const MOST_SIGNS = 1000

/** A text for a place with one line. Behind its end nobody sees it, and a browser would measure it for seconds. */
export function lineOf(text: string): string {
  return truncateText(text.replace(/\s+/g, ' ').slice(0, MOST_SIGNS), LONGEST_LINE)
}

/** The digits of a text, also the wide ones that Chinese keyboards write. */
export function digitsIn(text: string): string {
  return text.normalize('NFKC').replace(/\D/g, '')
}

/** What follows the last "." in lower case; empty without one. */
export function fileExtension(name: string): string {
  const dot = name.lastIndexOf('.')
  return dot < 0 ? '' : name.slice(dot + 1).toLowerCase()
}

/** The local day as stored for youth mode: year, month and day without padding, which is not unique. */
export function youthModeDayText(now = new Date()): string {
  return `${now.getFullYear()}${now.getMonth() + 1}${now.getDate()}`
}

/** The local day as "yyyy-MM-dd". */
export function formatDay(date: Date): string {
  const pad = (part: number) => String(part).padStart(2, '0')
  return `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`
}

/** The setting that says whether the upgrade popup has been shown today. */
export function upgradeShownKeyForToday(now = new Date()): string {
  return `UpgradeShownKey_${formatDay(now)}`
}
