/** For each month the last day of the sign that it begins with; that sign; the one that follows. */
const SIGNS: [lastDay: number, first: string, second: string][] = [
  [20, '摩羯座', '水瓶座'],
  [19, '水瓶座', '双鱼座'],
  [20, '双鱼座', '白羊座'],
  [20, '白羊座', '金牛座'],
  [21, '金牛座', '双子座'],
  [21, '双子座', '巨蟹座'],
  [22, '巨蟹座', '狮子座'],
  [23, '狮子座', '处女座'],
  [23, '处女座', '天秤座'],
  [23, '天秤座', '天蝎座'],
  [22, '天蝎座', '射手座'],
  [21, '射手座', '摩羯座'],
]

function parseDate(birth: string | null) {
  const [, year, month, day] = /^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(birth ?? '')?.map(Number) ?? []
  return year && month && day ? { year, month, day } : null
}

/** A birth date "yyyy-MM-dd" as a day; null when it is no date. */
export function dateOfBirth(birth: string | null | undefined): Date | null {
  const date = parseDate(birth ?? null)
  return date && new Date(date.year, date.month - 1, date.day)
}

/** The zodiac sign of a birth date "yyyy-MM-dd", or null when it is no date. */
export function zodiacSignOf(birth: string | null): string | null {
  const date = parseDate(birth)
  const [lastDay, first, second] = SIGNS[(date?.month ?? 0) - 1] ?? []
  if (!date || !lastDay || !first || !second) return null
  return date.day > lastDay ? second : first
}

/** The age in years, "0" when the birth date is no date. A new year counts from the day after the birthday. */
export function ageFromBirthDate(birth: string | null): string {
  const date = parseDate(birth)
  if (!date) return '0'
  const today = new Date()
  const month = today.getMonth() + 1
  const isAhead = date.month > month || (date.month === month && date.day >= today.getDate())
  return String(today.getFullYear() - date.year - (isAhead ? 1 : 0))
}
