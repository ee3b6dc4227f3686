/** Reads what the client sent, whatever it sent: a missing or odd value is '', 0 or false. */
export class Fields {
  readonly #values: Record<string, unknown>

  /** `whole` is what came: some calls carry a bare text. */
  constructor(readonly whole: unknown) {
    this.#values = whole && typeof whole === 'object' ? (whole as Record<string, unknown>) : {}
  }

  value(name: string): unknown {
    return this.#values[name] ?? null
  }

  text(name: string): string {
    const value = this.#values[name]
    return ['string', 'number', 'bigint', 'boolean'].includes(typeof value) ? String(value) : ''
  }

  int(name: string): number {
    const value = Number(this.text(name))
    return Number.isSafeInteger(value) ? value : 0
  }

  flag(name: string): boolean {
    return this.text(name) === 'true' || this.int(name) === 1
  }

  texts(name: string): string[] {
    return this.#items(name).filter(item => typeof item === 'string')
  }

  ints(name: string): number[] {
    return this.#items(name).filter(item => typeof item === 'number')
  }

  /** What lies inside an object, or inside each object of a list. */
  inside(name: string): Fields {
    return new Fields(this.#values[name])
  }

  each(name: string): Fields[] {
    return this.#items(name).map(item => new Fields(item))
  }

  #items(name: string): unknown[] {
    const value = this.#values[name]
    return Array.isArray(value) ? value : []
  }
}
