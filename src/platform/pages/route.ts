import { observable, observableRef } from 'mobx'
import type { ReactNode } from 'react'
import { deferred } from '../deferred'

/** From where a route's content comes; `zoom` is a dialog's, `still` neither moves nor fades. */
export type RouteMotion = 'right' | 'bottom' | 'top' | 'fade' | 'zoom' | 'still'

export interface RouteOptions<T = unknown> {
  /** The name by which `popUntil` and links find it. */
  name?: string
  build: (route: Route<T>) => ReactNode
  /** An opaque route hides what lies below once it has arrived. */
  opaque: boolean
  motion: RouteMotion
  /** Milliseconds, both ways. */
  duration: number
  easing: string
  /** CSS colour of the layer between this route and the page below; none lets touches on it still close it. */
  barrierColor?: string
  /** Whether a tap beside the content closes the route. */
  barrierDismissible?: boolean
  /** Whether the page below moves aside a little, as under a pushed page. */
  movesBelow?: boolean
  /** It comes up by itself, as a reminder does: whoever reads it has not gone elsewhere. */
  comesByItself?: boolean
  /**
   * Comes up by itself, too, and nothing but the route itself ends it: no key, no page below it and nothing that opens
   * meanwhile takes it away or hides it.
   */
  mustBeAnswered?: boolean
  /** Asked before a back key or gesture closes the route; false keeps it. */
  onBack?: () => boolean
}

/** A page, sheet or dialog on a navigator. Its owner keeps it as a handle to close exactly this one. */
export class Route<T = unknown> {
  /**
   * A `dragged` route follows a finger over the page below. Routes that are `leaving`, or that lie `replaced`
   * under the one that covers them, are still drawn but no longer part of the app.
   */
  @observable accessor phase: 'new' | 'entering' | 'shown' | 'dragged' | 'leaving' | 'replaced' = 'new'
  /** As in the options; a page sets it where only its state knows. */
  @observableRef accessor onBack: RouteOptions['onBack']
  /** Each tells whether something that the user is making would be lost with the route: see `PageState.stayWhile`. */
  readonly reasonsToStay = new Set<() => boolean>()
  /** Which part of it the user looks at, where one page is several. */
  @observable accessor part = ''
  /** The page of a sheet or a dialog: see `PageContext.openOver`. */
  owner: Route | null = null
  readonly #closed = deferred<T | undefined>()
  #leave: (() => void) | null = null

  readonly options: RouteOptions<T>

  constructor(options: RouteOptions<T>) {
    this.options = options.mustBeAnswered
      ? { ...options, comesByItself: true, barrierDismissible: false, onBack: () => false }
      : options
    this.onBack = this.options.onBack
  }

  get name(): string | undefined {
    return this.options.name
  }

  /** True from its push until it is closed. */
  get alive(): boolean {
    return this.phase === 'entering' || this.phase === 'shown' || this.phase === 'dragged'
  }

  /** Completes when the route is closed, with what it was closed with. */
  get closed(): Promise<T | undefined> {
    return this.#closed.promise
  }

  /** Closes this route, wherever it lies. A second call does nothing. */
  close(result?: T): void {
    if (!this.alive) return
    this.#leave?.()
    this.#closed.resolve(result)
  }

  /** For the navigator: says how this route leaves. It must take the route out of `alive`. */
  leaveBy(leave: () => void): void {
    this.#leave = leave
  }
}

/** The curve of sheets that slide over a page. */
const SHEET_EASING = 'cubic-bezier(0.35, 0.91, 0.33, 0.97)'

type PageOptions<T> = Pick<RouteOptions<T>, 'name' | 'build' | 'onBack' | 'mustBeAnswered' | 'comesByItself'>

/** An ordinary page. */
export function pageRoute<T>(options: PageOptions<T>): Route<T> {
  return new Route({
    ...options,
    opaque: true,
    motion: 'right',
    duration: 320,
    easing: 'cubic-bezier(0.32, 0.72, 0, 1)',
    movesBelow: true,
  })
}

/** A page that comes from the right at an even speed. */
export function slideRoute<T>(options: PageOptions<T> & { duration?: number }): Route<T> {
  return new Route({ opaque: true, motion: 'right', duration: 200, easing: 'linear', ...options })
}

/** A page that comes from below, and covers a task of its own. */
export function risingRoute<T>(options: PageOptions<T>): Route<T> {
  return new Route({ ...options, opaque: true, motion: 'bottom', duration: 320, easing: SHEET_EASING })
}

export interface BottomPopupOptions<T> extends PageOptions<T> {
  barrierColor?: string
  /** The edge that it slides in from: 0 bottom, 1 top, 2 right; 10 is there at once. */
  style?: 0 | 1 | 2 | 10
  duration?: number
  /** False where only the content itself may close it. */
  barrierDismissible?: boolean
}

/** A view at the bottom of the screen over a tinted barrier; the page below stays visible. */
export function bottomPopupRoute<T>({ style = 0, ...options }: BottomPopupOptions<T>): Route<T> {
  const motion = ({ 0: 'bottom', 1: 'top', 2: 'right', 10: 'still' } as const)[style]
  return new Route({
    opaque: false,
    motion,
    duration: 250,
    easing: SHEET_EASING,
    barrierDismissible: true,
    ...options,
  })
}

/** A dialog in the middle of the screen. */
export function dialogRoute<T>(
  options: PageOptions<T> &
    Pick<RouteOptions<T>, 'barrierColor' | 'barrierDismissible'> & { duration?: number },
): Route<T> {
  return new Route({
    opaque: false,
    motion: 'zoom',
    duration: 150,
    easing: 'ease-out',
    barrierColor: 'rgba(0, 0, 0, 0.54)',
    barrierDismissible: true,
    ...options,
  })
}
