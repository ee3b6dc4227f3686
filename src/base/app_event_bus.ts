import { runGuarded } from '../platform/guarded_zone'
import type { EventClass, EventSource } from '../platform/lifetime'

type Listener = (event: never) => void

/**
 * Events between features, found by their class. They are delivered after the current step, in the order of their
 * firing, to those who listened when they were fired and still do.
 */
class EventBus implements EventSource {
  #listeners = new Map<unknown, Set<Listener>>()

  fire(event: object): void {
    const all = this.#listeners.get(event.constructor)
    if (!all) return
    const listeners = [...all]
    queueMicrotask(() => {
      for (const listener of listeners) if (all.has(listener)) runGuarded(() => listener(event as never))
    })
  }

  on<E extends object>(type: EventClass<E>, listener: (event: E) => void): () => void {
    const own: Listener = event => listener(event)
    const all = this.#listeners.get(type) ?? new Set()
    this.#listeners.set(type, all)
    all.add(own)
    return () => all.delete(own)
  }
}

export const AppEventBus = new EventBus()
