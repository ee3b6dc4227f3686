// biome-ignore lint/suspicious/noExplicitAny: a class is a key here, whatever it takes
type Class<T> = abstract new (...args: any[]) => T

/** Process-wide instances, found by their class. */
class InstanceRegistry {
  #instances = new Map<unknown, unknown>()

  put<T extends object>(instance: T): T {
    this.#instances.set(instance.constructor, instance)
    return instance
  }

  find<T>(type: Class<T>): T | null {
    return (this.#instances.get(type) as T | undefined) ?? null
  }

  /** For instances that start-up registers: their absence is a programming error. */
  get<T>(type: Class<T>): T {
    const instance = this.find(type)
    if (!instance) throw new Error(`${type.name} is not registered`)
    return instance
  }

  /** Removes only this instance, not a newer one of the same class. */
  remove(instance: object): void {
    if (this.#instances.get(instance.constructor) === instance) this.#instances.delete(instance.constructor)
  }

  clear(): void {
    this.#instances.clear()
  }
}

export const instances = new InstanceRegistry()
