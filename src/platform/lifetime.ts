import { observable } from 'mobx'
import { type AppLifecycleState, appLifecycle } from './host/app_lifecycle'

/** Ends a run that is outdated or whose page has gone. Never seen outside the helpers below. */
class RunEnded extends Error {}

/** Gives on what a promise gives, unless the run has ended meanwhile. */
export type Wait = <T>(promise: T | Promise<T>) => Promise<T>

export interface Action<Args extends unknown[]> {
  (...args: Args): Promise<void>
  /** Observable: true from the call to the end of its work, whatever the outcome. */
  readonly busy: boolean
}

// biome-ignore lint/suspicious/noExplicitAny: an event's class is its key, whatever it takes
export type EventClass<E> = new (...args: any[]) => E

/** Where events come from; `AppEventBus` is one. */
export interface EventSource {
  on<E extends object>(type: EventClass<E>, listener: (event: E) => void): () => void
}

/**
 * Something that begins and ends. Whatever it takes through the methods below is released with it. Lifetimes form a
 * tree: a parent begins before its children and is released after them.
 */
export abstract class Lifetime {
  readonly #parent: Lifetime | null
  #children = new Set<Lifetime>()
  #releases = new Set<() => void>()
  #life: 'new' | 'started' | 'released' = 'new'

  constructor(parent: Lifetime | null = null) {
    this.#parent = parent
  }

  /** Begins the work. The constructor takes nothing that must be released. */
  protected start(): void {}

  /** Ends what `own` and its relatives do not cover. */
  protected release(): void {}

  get alive(): boolean {
    return this.#life === 'started'
  }

  /** Releases with this state, latest first; the function given back releases at once. */
  own(release: () => void): () => void {
    const once = () => {
      if (this.#releases.delete(once)) release()
    }
    this.#releases.add(once)
    if (this.#life === 'released') once()
    return once
  }

  on<E extends object>(source: EventSource, type: EventClass<E>, listener: (event: E) => void): () => void {
    return this.own(source.on(type, listener))
  }

  onLifecycle(listener: (state: AppLifecycleState) => void): () => void {
    return this.own(appLifecycle.listen(listener))
  }

  /** Gives back a function that stops the timer. */
  every(milliseconds: number, action: () => void): () => void {
    // Beyond that a browser does not wait at all.
    const timer = setInterval(action, Math.min(milliseconds, 2 ** 31 - 1))
    return this.own(() => clearInterval(timer))
  }

  after(milliseconds: number, action: () => void): () => void {
    if (this.#life === 'released') return () => {}
    const stop = this.own(() => clearTimeout(timer))
    const timer = setTimeout(() => {
      stop()
      action()
    }, milliseconds)
    return stop
  }

  /** An action of which only the latest run counts: a new call ends the one before at its next `wait`. */
  latest<Args extends unknown[]>(work: (wait: Wait, ...args: Args) => Promise<void>): Action<Args> {
    let current = 0
    return this.#action(work, () => {
      const run = ++current
      return () => run === current
    })
  }

  /** An action that runs once at a time: a call while it runs does nothing. */
  once<Args extends unknown[]>(work: (wait: Wait, ...args: Args) => Promise<void>): Action<Args> {
    const action: Action<Args> = this.#action(work, () => (action.busy ? null : () => true))
    return action
  }

  #action<Args extends unknown[]>(
    work: (wait: Wait, ...args: Args) => Promise<void>,
    begin: () => (() => boolean) | null,
  ): Action<Args> {
    const running = observable.box(0)
    const run = async (...args: Args) => {
      const isCurrent = begin()
      if (!isCurrent) return
      const wait: Wait = async promise => {
        const check = () => {
          if (this.#life === 'released' || !isCurrent()) throw new RunEnded()
        }
        try {
          return await promise
        } finally {
          check()
        }
      }
      running.set(running.get() + 1)
      try {
        await work(wait, ...args)
      } catch (error) {
        if (!(error instanceof RunEnded)) throw error
      } finally {
        running.set(running.get() - 1)
      }
    }
    return Object.defineProperty(run, 'busy', { get: () => running.get() > 0 }) as Action<Args>
  }

  /** Starts the parents first, whatever order the views mount in. */
  begin(): void {
    if (this.#life !== 'new') return
    this.#parent?.begin()
    if (this.#parent) this.#parent.#children.add(this)
    this.#life = 'started'
    this.start()
  }

  /** Releases the children first. */
  end(): void {
    if (this.#life !== 'started') return
    for (const child of [...this.#children].reverse()) child.end()
    if (this.#parent) this.#parent.#children.delete(this)
    this.release()
    this.#life = 'released'
    for (const release of [...this.#releases].reverse()) release()
  }
}
