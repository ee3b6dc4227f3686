import { observer } from 'mobx-react-lite'
import { type ReactNode, type RefObject, Suspense, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { afterDrawing } from '../movies/frame_loop'
import { useBackButton, useBackGesture } from './back_button'
import type { Navigator } from './navigator'
import styles from './navigator_view.module.css'
import { PageContext } from './page_state'
import { PageScope } from './page_views'
import type { Route, RouteMotion } from './route'
import { RouteErrors } from './route_errors'
import { useSeen, useTapGuard } from './tap_guard'

const AWAY: Record<RouteMotion, Keyframe> = {
  right: { transform: 'translateX(100%)' },
  bottom: { transform: 'translateY(100%)' },
  top: { transform: 'translateY(-100%)' },
  fade: { opacity: 0 },
  zoom: { opacity: 0, transform: 'scale(0.94)' },
  still: {},
}
const HOME: Keyframe = { transform: 'none', opacity: 1 }

/** Draws the routes of a navigator, one above the other, and the overlays above all of them. */
export const NavigatorView = observer(function NavigatorView({ navigator }: { navigator: Navigator }) {
  useBackButton(navigator)
  useLayoutEffect(() => {
    navigator.afterDrawing = afterDrawing
  }, [navigator])
  const { routes, top } = navigator
  const tapGuard = useTapGuard(top)
  // Everything below the last opaque route that is shown is covered whole.
  const floor = routes.findLastIndex(route => route.options.opaque && route.phase === 'shown')
  return (
    <div className={styles.navigator} {...tapGuard}>
      {routes.map((route, place) => (
        <RouteView
          key={routeKey(route)}
          navigator={navigator}
          route={route}
          covered={place < floor}
          inFront={route === top}
          movedAside={
            routes[place + 1]?.options.movesBelow === true && routes[place + 1]?.phase === 'entering'
          }
        />
      ))}
      {navigator.overlays.map(overlay => (
        <OverlayView key={overlay.id} comesByItself={overlay.comesByItself}>
          {overlay.node}
        </OverlayView>
      ))}
    </div>
  )
})

function OverlayView({ comesByItself, children }: { comesByItself: boolean; children: ReactNode }) {
  const isSeen = useSeen()
  return (
    <div className={styles.overlay} data-takes-taps={!comesByItself || isSeen || undefined}>
      {children}
    </div>
  )
}

const keys = new WeakMap<Route, number>()
let nextKey = 1

function routeKey(route: Route): number {
  const key = keys.get(route) ?? nextKey++
  keys.set(route, key)
  return key
}

interface RouteViewProps {
  navigator: Navigator
  route: Route
  covered: boolean
  inFront: boolean
  movedAside: boolean
}

const RouteView = observer(function RouteView(props: RouteViewProps) {
  const { navigator, route, covered, inFront, movedAside } = props
  const { options, phase } = route
  const [context] = useState(() => new PageContext(navigator, route))
  const { content, barrier } = useRouteContent(route, inFront)
  useBackGesture(navigator, route, content)
  return (
    <div
      className={styles.route}
      data-ground
      data-covered={covered || undefined}
      data-leaving={phase === 'leaving' || undefined}
      inert={!inFront}
    >
      {options.opaque || (
        // biome-ignore lint/a11y/noStaticElementInteractions: the back key does the same
        // biome-ignore lint/a11y/useKeyWithClickEvents: the back key does the same
        <div
          ref={barrier}
          className={styles.barrier}
          data-ground
          data-barrier
          style={{ background: options.barrierColor }}
          onClick={() => options.barrierDismissible && route.close()}
        />
      )}
      <div
        ref={content}
        className={options.opaque ? styles.page : options.motion === 'zoom' ? styles.dialog : styles.popup}
        data-aside={movedAside || undefined}
        data-from={options.motion}
        role={options.opaque ? undefined : 'dialog'}
        tabIndex={-1}
      >
        {options.opaque && <div className={styles.ground} data-ground />}
        <PageScope of={context}>
          <RouteErrors onBack={navigator.canPop ? () => navigator.back() : undefined}>
            <Suspense>{options.build(route)}</Suspense>
          </RouteErrors>
        </PageScope>
      </div>
    </div>
  )
})

function useRouteContent(route: Route, inFront: boolean) {
  const content = useRef<HTMLDivElement>(null)
  const barrier = useRef<HTMLDivElement>(null)
  const { phase, options } = route
  useLayoutEffect(() => {
    if (phase !== 'entering' && phase !== 'leaving') return
    const away = AWAY[options.motion]
    const still = options.motion === 'still'
    const timing = { duration: still ? 0 : options.duration, easing: options.easing, fill: 'both' as const }
    const frames = (from: Keyframe, to: Keyframe) => (phase === 'entering' ? [from, to] : [to, from])
    // A finger may have dragged it on its way already.
    const home = { ...HOME, transform: content.current?.style.transform || 'none' }
    const moves = [
      still ? undefined : content.current?.animate(frames(away, home), timing),
      barrier.current?.animate(frames({ opacity: 0 }, { opacity: 1 }), timing),
    ]
    return () => {
      for (const move of moves) move?.cancel()
    }
  }, [phase, options])
  useKeyboardFocus(content, inFront)
  return { content, barrier }
}

/** A dialog takes the keyboard's focus with it, and gives it back to the button that opened it. */
function useKeyboardFocus(content: RefObject<HTMLElement | null>, inFront: boolean) {
  const opener = useRef<HTMLElement | null>(null)
  useLayoutEffect(() => {
    if (!inFront) return
    return () => {
      // Only where a keyboard is in use: on a phone a field would raise one, and a button wear a ring.
      opener.current = content.current?.querySelector(':focus-visible:not(input, textarea)') ?? null
    }
  }, [content, inFront])
  useEffect(() => {
    const page = content.current
    if (!inFront || !page || page.contains(document.activeElement)) return
    const target = opener.current?.isConnected ? opener.current : page
    // It is still on its way in: scrolled to, it would jump.
    target.focus({ preventScroll: true })
  }, [content, inFront])
}
