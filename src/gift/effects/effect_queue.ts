import { observable, observableRef, when } from 'mobx'
import type { FunctionComponent } from 'react'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { Lifetime } from '../../platform/lifetime'
import { logErrorOnce } from '../../platform/log'

let made = 0

/** Something that moves and ends, and has its place to itself until then. */
export abstract class Effect extends Lifetime {
  /** Tells its view from the next one's. */
  readonly key = made++
  /** It goes on only until the next one is there. */
  @observable accessor hadItsTime = false
  abstract readonly View: FunctionComponent<{ effect: never }>

  /** Fetches what it needs while others still play. Fails when there is nothing to show. */
  fetch?(): Promise<unknown>

  /** Completes at its end. Fails when it cannot be shown. */
  abstract play(): Promise<unknown>
}

/** Makes an effect; its code may come with it. */
type MakeEffect = () => Effect | Promise<Effect>

/** More are not worth waiting for: the last of them would come minutes late. */
const MOST = 40
/** What is due is fetched by then, or passed over; what has not ended by then makes way, and goes after twice as long. */
const LONGEST = 30_000

/**
 * Plays effects one after another, in the order in which they came. The next one is fetched while the one before it
 * plays; what cannot be fetched or shown, or does not end, lets the next one play. While nobody looks none is added:
 * they would all play later.
 */
export class EffectQueue extends Lifetime {
  /** What is on screen now. */
  @observableRef accessor playing: Effect | null = null
  #waiting: MakeEffect[] = []
  #next: Promise<Effect | null> | null = null
  @observable accessor #isNextThere = false
  #busy = false

  /** Does nothing when too many wait, unless the effect `matters` more than that. */
  add(make: MakeEffect, { matters = false } = {}): void {
    if (!this.alive || appLifecycle.isUnseen || (this.#waiting.length >= MOST && !matters)) return
    this.#waiting.push(make)
    this.#fetchNext()
    void this.#playNext()
  }

  protected override release(): void {
    this.#waiting = []
    this.playing = null
  }

  #fetchNext(): void {
    const make = this.#next ? undefined : this.#waiting.shift()
    if (!make) return
    const next = this.#fetch(make)
    this.#next = next
    void next.then(() => {
      this.#isNextThere = this.#next === next
    })
  }

  /** Null when there is nothing to show. */
  async #fetch(make: MakeEffect): Promise<Effect | null> {
    let effect: Effect | undefined
    try {
      effect = await make()
      if (!this.alive) return null
      effect.begin()
      await effect.fetch?.()
      return effect
    } catch (error) {
      report(error)
      effect?.end()
      return null
    }
  }

  async #playNext(): Promise<void> {
    const next = this.#next
    if (this.#busy || !next || !this.alive) return
    this.#busy = true
    const effect = await this.#within(next)
    // It may still come.
    if (!effect) void next.then(late => late?.end())
    if (!this.alive) return
    this.#next = null
    this.#isNextThere = false
    this.#fetchNext()
    if (effect) {
      this.playing = effect
      await this.#played(effect)
      this.playing = null
      effect.end()
    }
    this.#busy = false
    void this.#playNext()
  }

  async #played(effect: Effect): Promise<void> {
    const stops = [
      this.after(LONGEST, () => {
        effect.hadItsTime = true
      }),
    ]
    const pushedOut = new Promise<void>(done => {
      stops.push(this.own(when(() => effect.hadItsTime && this.#isNextThere, done)))
      stops.push(this.after(2 * LONGEST, done))
    })
    await Promise.race([(async () => effect.play())().catch(report), pushedOut])
    for (const stop of stops) stop()
  }

  /** Null when the work fails or takes too long. */
  #within<T>(work: Promise<T>): Promise<T | null> {
    return new Promise(done => {
      const fail = (error: unknown) => {
        report(error)
        done(null)
      }
      const stopTimer = this.after(LONGEST, () => fail(`Nothing came of it in ${LONGEST} ms`))
      work.then(done, fail).finally(stopTimer)
    })
  }
}

function report(error: unknown): void {
  logErrorOnce(`lorvan == ❌❌ play effect error:\n${error instanceof Error ? error.stack : error}`)
}
