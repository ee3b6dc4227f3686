import { readJson } from '../platform/host/port_text'
import { nativeLogError } from '../platform/log'

export type JsonObject = Record<string, unknown>

/** Why a record could not be read: the path to the value and what it was, never the value itself. */
class UnreadableError extends Error {
  constructor(
    readonly reason: string,
    readonly path: string[] = [],
  ) {
    super(path.length ? `${path.join('.')} ${reason}` : reason)
  }
}

type Read = (json: unknown, source: JsonObject) => unknown
type Print = (value: never) => string

/**
 * How one value of a record is read from JSON and written into a log line.
 *
 * An absent key and null give null, or what `or` names. A value of another type makes the whole reading fail.
 * `T` is the type in the record, null included.
 */
export class Field<T> {
  constructor(
    private readonly read: Read,
    private readonly write: Print = printPlain,
    private readonly fallback?: unknown,
    /** The key in the JSON, where it is not the field's own name. */
    readonly key?: string,
  ) {}

  /** What an absent key counts as, in the form that it has in the JSON: so it comes before `to`. */
  or(json: NonNullable<T>): Field<NonNullable<T>> {
    return new Field(this.read, this.write, json, this.key)
  }

  /** Reads the field from this key of the JSON. */
  from(key: string): Field<T> {
    return new Field(this.read, this.write, this.fallback, key)
  }

  /** Turns a value that was read into the form that the record keeps. Not called for null. */
  to<U>(convert: (value: NonNullable<T>) => U): Field<U | Extract<T, null>> {
    const read: Read = (json, source) => convert(this.read(json, source) as NonNullable<T>)
    return new Field(read, this.write, this.fallback, this.key)
  }

  /** Changes the JSON before it is read. */
  prepare(change: (json: unknown) => unknown): Field<T> {
    const read: Read = (json, source) => this.read(change(json), source)
    return new Field(read, this.write, this.fallback, this.key)
  }

  /** Accepts the value as JSON text, too. */
  orText(): Field<T> {
    return this.prepare(json => (json && typeof json === 'string' ? parseJson(json) : json))
  }

  /** See `details`. */
  asDetail(name: string): Field<T> {
    const read: Read = json => readRecord(this, json, name) ?? this.fromJson(null)
    return new Field(read, this.write, this.fallback, this.key)
  }

  /** The value, or an `UnreadableError`. `source` is the object that holds it. */
  fromJson(json: unknown, source: JsonObject = {}): T {
    const present = json ?? this.fallback
    return (present === undefined || present === null ? null : this.read(present, source)) as T
  }

  /** The text for log lines. */
  print(value: T): string {
    return value === null || value === undefined ? 'null' : this.write(value as never)
  }
}

type ValueOf<F> = F extends Field<infer T> ? T : never

/** The type of the records that a reader gives. */
export type RecordOf<F> = NonNullable<ValueOf<F>>

const typed = <T>(name: string, fits: (json: unknown) => boolean, convert = (json: unknown) => json) =>
  new Field<T | null>(json => {
    if (!fits(json)) throw new UnreadableError(`is ${nameOf(json)}, not ${name}`)
    return convert(json)
  })

/**
 * Signs that turn the line round in which they stand: a name could speak as somebody else with them. And halves of
 * emojis, which texts have that were cut anywhere: no address can hold them.
 */
const UNFIT = /[\u202a-\u202e\u2066-\u2069\p{Surrogate}]/gu
/** No script needs more marks on one letter. Hundreds grow over the lines above and below it. */
const TOWERING = /(\p{M}{8})\p{M}+/gu

export const text = typed<string>('a text', json => typeof json === 'string', textOf)
export const bool = typed<boolean>('a truth value', json => typeof json === 'boolean')

/** A whole number, user ids included. One beyond 2^53 would change silently, so it fails the reading. */
export const int = typed<number>('a safe integer', json => Number.isSafeInteger(toNumber(json)), toNumber)

/** A message or version id: these pass 2^53, and are bigint however small they are. */
export const long = typed<bigint>(
  'an integer',
  json => typeof json === 'bigint' || Number.isSafeInteger(json),
  json => BigInt(json as number | bigint),
)

/** A value of any type, as it came. */
export const anything = new Field<unknown>(json => json)

/** The JSON object from which the record itself is read, unchanged. */
export const wholeSource = new Field<JsonObject>((_, source) => source).or({})

/** A field of the client's own, which no JSON sets. */
export const local = <T extends {}>(start: T): Field<T> => new Field<T>(() => start).or(start) as Field<T>

/** A reader that is defined further down, for records that hold each other. */
export const later = <T>(reader: () => Field<T>): Field<T> =>
  new Field<T>(
    (json, source) => reader().fromJson(json, source),
    (value: T) => reader().print(value),
  )

/**
 * A list in the order of the JSON. An item that cannot be read is null; the others are there, and one line is in the log.
 * An item that is null there stays null, too: see `present`. What people fill themselves is read up to the item `most`.
 * Whoever saves a list as a whole sends `unreadItems` along.
 */
export function list<T>(item: Field<T>, most?: number): Field<(T | null)[] | null> {
  const read: Read = json => {
    if (!Array.isArray(json)) throw new UnreadableError(`is ${nameOf(json)}, not a list`)
    const failures: string[] = []
    const items = json.slice(0, most).map((one, place) => {
      try {
        return item.fromJson(one) ?? null
      } catch (error) {
        failures.push(`${place}: ${reasonOf(error)}`)
        return null
      }
    })
    const [first, ...others] = failures
    if (first) logUnreadable(others.length > 0 ? `${first}, and ${others.length} more` : first)
    return items
  }
  return new Field(read, (values: T[]) => `[${values.map(value => item.print(value)).join(', ')}]`)
}

/** A list by merit: each item has its place as `rank`, from 1, also where one above it cannot be read. */
export function ranking<T extends object>(
  item: Field<T | null>,
): Field<((T & { rank: number }) | null)[] | null> {
  return list(item).to(items => items.map((one, place) => one && { ...one, rank: place + 1 }))
}

/** The items that are there. */
export function present<T>(items: readonly T[] | null | undefined): NonNullable<T>[] {
  return (items ?? []).filter(item => item !== null && item !== undefined) as NonNullable<T>[]
}

/** The items of a JSON list that its reader has not read, as they came. */
export function unreadItems(items: readonly unknown[] | null, json: unknown): unknown[] {
  const isUnread = (item: unknown, place: number) => item !== null && (items?.[place] ?? null) === null
  return Array.isArray(json) ? json.filter(isUnread) : []
}

/**
 * Fields that a record is worth having without: one that cannot be read counts as absent and leaves a line in the log.
 */
export function details<F extends Record<string, Field<unknown>>>(fields: F): F {
  return Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, field.asDetail(name)])) as F
}

interface PrintForm<Name> {
  /** Which fields the text form shows, in this order. Without it: all. */
  prints?: Name[]
  /** Gives the form `Name{field: value, …}` in place of the form of JSON. */
  title?: string
}

/** A reader of records: plain objects with one property for each field of the table. */
export function record<F extends Record<string, Field<unknown>>>(
  fields: F,
  { prints, title }: PrintForm<keyof F & string> = {},
): Field<{ -readonly [K in keyof F]: ValueOf<F[K]> } | null> {
  const entries = Object.entries(fields)
  const read: Read = json => {
    // So some services write an object that holds nothing.
    if (json === '' || (Array.isArray(json) && json.length === 0)) return null
    if (!isObject(json)) throw new UnreadableError(`is ${nameOf(json)}, not an object`)
    const values: JsonObject = {}
    let key = ''
    try {
      for (const [name, field] of entries) {
        key = field.key ?? name
        values[name] = field.fromJson(json[key], json)
      }
      return values
    } catch (error) {
      throw placed(error, key)
    }
  }
  const shown = prints ? prints.map(name => [name, fields[name] as Field<unknown>] as const) : entries
  const print = (values: JsonObject) => {
    if (!title) return `{${shown.map(([n, f]) => `"${f.key ?? n}": ${f.print(values[n])}`).join(',')}}`
    const bare = (value: unknown, field: Field<unknown>) =>
      typeof value === 'string' ? value : field.print(value)
    return `${title}{${shown.map(([n, f]) => `${n}: ${bare(values[n], f)}`).join(', ')}}`
  }
  return new Field(read, print)
}

/**
 * Reads a service's answer, a room message or a stored text.
 * Gives null when there is nothing or when it is unreadable; the reason is then written to the log, with the `name`.
 */
export function readRecord<T>(reader: Field<T>, json: unknown, name?: string): NonNullable<T> | null {
  try {
    return reader.fromJson(json) ?? null
  } catch (error) {
    logUnreadable(`${name ? `${name}: ` : ''}${reasonOf(error)}`)
    return null
  }
}

const reasonOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

function logUnreadable(why: string): void {
  nativeLogError(`lorvan == unreadable record: ${why}`)
}

/** A record as read from an object with no keys, with these fields set. */
export function newRecord<T>(reader: Field<T>, fields: Partial<NonNullable<T>> = {}): NonNullable<T> {
  return { ...(reader.fromJson({}) as NonNullable<T>), ...fields }
}

export function isObject(json: unknown): json is JsonObject {
  return typeof json === 'object' && json !== null && !Array.isArray(json)
}

/** A text among JSON that no record reads; "" for any other value. */
export function textOf(json: unknown): string {
  return typeof json === 'string' ? json.replace(UNFIT, '').replace(TOWERING, '$1') : ''
}

function parseJson(json: string): unknown {
  try {
    return readJson(json)
  } catch {
    throw new UnreadableError('is no JSON text')
  }
}

/** The same error, seen from what holds the value. */
function placed(error: unknown, key: string): unknown {
  return error instanceof UnreadableError ? new UnreadableError(error.reason, [key, ...error.path]) : error
}

function toNumber(json: unknown): unknown {
  return typeof json === 'bigint' ? Number(json) : json
}

function nameOf(json: unknown): string {
  return Array.isArray(json) ? 'a list' : json === null ? 'null' : `a ${typeof json}`
}

function printPlain(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(printPlain).join(', ')}]`
  if (typeof value === 'bigint') return String(value)
  return JSON.stringify(value, (_, part) => (typeof part === 'bigint' ? String(part) : part))
}
