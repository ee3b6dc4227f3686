import { JSONParse } from 'json-with-bigint'

/** Only numbers with so many digits can be beyond 2^53, and few texts hold any. */
const LONG_NUMBER = /\d{16}/

/** Reads the JSON of the port, of services and of stored records: integers beyond 2^53 come as bigint. */
export const readJson = (text: string): unknown =>
  LONG_NUMBER.test(text) ? JSONParse(text) : JSON.parse(text)

/** Writes JSON with bigints as plain digits. */
export function writeJson(value: unknown): string {
  try {
    return JSON.stringify(value) ?? 'null'
  } catch {
    // It refuses bigints, which few texts hold.
    return write(value) ?? 'null'
  }
}

// Engines without `JSON.rawJSON` offer no other way that holds for every text a user can type.
function write(value: unknown): string | undefined {
  if (typeof value === 'bigint') return String(value)
  if (Array.isArray(value)) return `[${value.map(item => write(item) ?? 'null').join(',')}]`
  if (typeof value !== 'object' || value === null || 'toJSON' in value) return JSON.stringify(value)
  const entries = Object.entries(value).flatMap(([key, item]) => {
    const text = write(item)
    return text === undefined ? [] : [`${JSON.stringify(key)}:${text}`]
  })
  return `{${entries.join(',')}}`
}
