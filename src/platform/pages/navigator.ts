import { observableRef } from 'mobx'
import type { ReactNode } from 'react'
import type { Route } from './route'

/** What lies above all pages: a toast, a notice, a blocking cover. */
export interface OverlayEntry {
  remove(): void
}

interface Overlay {
  id: number
  node: ReactNode
  /** Until it has been seen, taps go through to what it covers. */
  comesByItself: boolean
}

/** The stack of pages, sheets and dialogs. The first route is never removed, only replaced. */
export class Navigator {
  /** Bottom first; routes on their way out are still in it. */
  @observableRef accessor routes: Route[] = []
  @observableRef accessor overlays: Overlay[] = []
  #nextOverlay = 1
  /** For the view: calls back when a change has been drawn. On a slow phone a movement begins late. */
  afterDrawing: (then: () => void) => void = then => then()
  #movements = new Map<Route, () => void>()

  /** The routes that are part of the app, bottom first. */
  get stack(): Route[] {
    return this.routes.filter(route => route.alive)
  }

  get top(): Route | undefined {
    return this.stack.at(-1)
  }

  /** The page, sheet or dialog to which the user has gone. What came up by itself may lie over it. */
  get place(): Route | undefined {
    return this.stack.findLast(({ options }) => !options.comesByItself)
  }

  /** A dialog is open that nothing else may take away or hide. */
  get mustBeAnswered(): boolean {
    return this.stack.some(route => route.options.mustBeAnswered)
  }

  /** Something that the user is making would be lost if all pages closed. */
  get mustStay(): boolean {
    return this.stack.some(({ reasonsToStay }) => [...reasonsToStay].some(holds => holds()))
  }

  get canPop(): boolean {
    return this.stack.length > 1
  }

  /** Whether a back key is for this app: also a last page may have an answer to it. */
  get takesBack(): boolean {
    return this.canPop || this.top?.onBack !== undefined
  }

  push<T>(route: Route<T>): Route<T> {
    const first = this.routes.length === 0
    route.leaveBy(() => this.#leave(route as Route))
    route.phase = first ? 'shown' : 'entering'
    // Below what must be answered, whatever opens meanwhile.
    const above = route.options.mustBeAnswered
      ? -1
      : this.routes.findIndex(other => other.alive && other.options.mustBeAnswered)
    this.routes = this.routes.toSpliced(above < 0 ? this.routes.length : above, 0, route as Route)
    if (!first) this.#after(route.options.duration, route as Route, () => (route.phase = 'shown'))
    return route
  }

  /** Puts the route in the place of the top one, which goes when the new one has arrived. */
  replace<T>(route: Route<T>): Route<T> {
    return this.#pushOver(route, this.#closable.slice(-1))
  }

  /** Opens the route and removes every other one, but none that must be answered. */
  resetTo<T>(route: Route<T>): Route<T> {
    return this.#pushOver(route, this.#closable)
  }

  /** Closes routes until one that fits is on top, or only the last one is left. */
  popUntil(fits: (route: Route) => boolean): void {
    for (let open = this.#closable; open.length > 1; open = this.#closable) {
      const top = open.at(-1) as Route
      if (fits(top)) return
      top.close()
    }
  }

  get #closable(): Route[] {
    return this.stack.filter(route => !route.options.mustBeAnswered)
  }

  /** A back key or gesture. True when it was used up here, also by a route that refuses to go. */
  back(): boolean {
    const { top } = this
    if (!top || !this.takesBack) return false
    if (top.onBack?.() !== false && this.canPop) top.close()
    return true
  }

  insertOverlay(node: ReactNode, { comesByItself = false } = {}): OverlayEntry {
    const id = this.#nextOverlay++
    this.overlays = [...this.overlays, { id, node, comesByItself }]
    return {
      remove: () => {
        this.overlays = this.overlays.filter(entry => entry.id !== id)
      },
    }
  }

  /** The old routes leave the app at once, and the screen when the new one covers them. */
  #pushOver<T>(route: Route<T>, old: Route[]): Route<T> {
    this.push(route)
    for (const gone of old) {
      gone.leaveBy(() => {
        gone.phase = 'replaced'
        this.#after(route.options.duration, gone, () => this.#remove(gone))
      })
      gone.close()
    }
    return route
  }

  #leave(route: Route): void {
    const above = this.routes.slice(this.routes.indexOf(route) + 1)
    const covered = above.some(other => other.options.opaque && other.phase === 'shown')
    route.phase = 'leaving'
    for (const popup of this.#closable) if (popup.owner === route) popup.close()
    this.#after(covered ? 0 : route.options.duration, route, () => this.#remove(route))
  }

  /** By timer, not by the end of an animation: a hidden page ends none. */
  #after(duration: number, route: Route, done: () => void): void {
    this.#movements.get(route)?.()
    let timer: ReturnType<typeof setTimeout> | undefined
    let ended = false
    this.#movements.set(route, () => {
      ended = true
      clearTimeout(timer)
    })
    this.afterDrawing(() => {
      if (!ended) timer = setTimeout(done, duration)
    })
  }

  #remove(route: Route): void {
    this.#movements.delete(route)
    this.routes = this.routes.filter(other => other !== route)
  }
}
