/**
 * The user's settings, kept between starts. Values are written at once; a store or a value that cannot be read
 * counts as absent. Asynchronous, as a host's own store would be.
 */
class SettingsStore {
  async getText(key: string): Promise<string | null> {
    const value = this.#read(key)
    return typeof value === 'string' ? value : null
  }

  async getInt(key: string): Promise<number | null> {
    const value = this.#read(key)
    return Number.isSafeInteger(value) ? (value as number) : null
  }

  async getBool(key: string): Promise<boolean | null> {
    const value = this.#read(key)
    return typeof value === 'boolean' ? value : null
  }

  /** Fails when the browser has no room or forbids storage. */
  async set(key: string, value: string | number | boolean): Promise<void> {
    localStorage.setItem(key, JSON.stringify(value))
  }

  async remove(key: string): Promise<void> {
    localStorage.removeItem(key)
  }

  #read(key: string): unknown {
    try {
      return JSON.parse(localStorage.getItem(key) ?? 'null')
    } catch {
      return null
    }
  }
}

export const settingsStore = new SettingsStore()
