import { reaction } from 'mobx'
import { type RefObject, useEffect } from 'react'
import { hostPort } from './host_port'
import type { Navigator } from './navigator'
import type { Route } from './route'

/**
 * The browser's or the phone's back key closes the top route. One entry of the browser's history means "there
 * is something to go back to": it is made when a second route opens and taken away when only one is left, unless
 * that one answers the key itself.
 */
export function useBackButton(navigator: Navigator): void {
  useEffect(() => {
    let guarded = false
    let ignored = 0
    const guard = () => {
      if (navigator.takesBack === guarded) return
      guarded = navigator.takesBack
      if (guarded) history.pushState('back', '')
      else {
        ignored++
        history.back()
      }
    }
    const onPop = () => {
      if (ignored > 0) {
        ignored--
        // A route opened while the browser was still going back.
        if (guarded) history.pushState('back', '')
        return
      }
      guarded = false
      navigator.back()
      guard()
    }
    const onKey = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !event.isComposing) navigator.back()
    }
    const stop = reaction(() => navigator.takesBack, guard, { fireImmediately: true })
    window.addEventListener('popstate', onPop)
    window.addEventListener('keydown', onKey)
    return () => {
      stop()
      window.removeEventListener('popstate', onPop)
      window.removeEventListener('keydown', onKey)
    }
  }, [navigator])
}

const EDGE = 24

/** On iOS a finger from the left edge drags the page away. */
export function useBackGesture(
  navigator: Navigator,
  route: Route,
  content: RefObject<HTMLElement | null>,
): void {
  useEffect(() => {
    const page = content.current
    if (!page || hostPort.facts.platform !== 'ios' || !route.options.movesBelow) return
    let start: { x: number; y: number; at: number } | null = null
    let moved = 0
    const down = (event: PointerEvent) => {
      if (!event.isPrimary) return
      const fits = navigator.top === route && navigator.canPop && route.phase === 'shown'
      start =
        fits && event.clientX <= EDGE ? { x: event.clientX, y: event.clientY, at: event.timeStamp } : null
      moved = 0
    }
    const move = (event: PointerEvent) => {
      if (!start || !event.isPrimary) return
      if (moved === 0 && Math.abs(event.clientY - start.y) > event.clientX - start.x) {
        // A finger that begins upwards or downwards scrolls.
        start = null
        return
      }
      moved = Math.max(0, event.clientX - start.x)
      if (moved > 0 && route.phase === 'shown') route.phase = 'dragged'
      page.style.transform = `translateX(${moved}px)`
      page.style.transition = 'none'
    }
    const up = (event: PointerEvent) => {
      if (!start || !event.isPrimary) return
      const speed = moved / Math.max(1, event.timeStamp - start.at)
      start = null
      const isFar = moved > page.clientWidth / 2 || speed > 0.5
      // A phone call, say, takes the finger away and means nothing.
      const goes = event.type === 'pointerup' && isFar && route.onBack?.() !== false
      page.style.transition = ''
      if (goes) route.close()
      else {
        page.style.transform = ''
        setTimeout(() => {
          if (route.phase === 'dragged') route.phase = 'shown'
        }, route.options.duration)
      }
    }
    // Without this the browser takes the finger for itself.
    const hold = (event: TouchEvent) => start && event.preventDefault()
    const ends = new AbortController()
    const { signal } = ends
    page.addEventListener('touchmove', hold, { passive: false, signal })
    page.addEventListener('pointerdown', down, { signal })
    page.addEventListener('pointermove', move, { signal })
    page.addEventListener('pointerup', up, { signal })
    page.addEventListener('pointercancel', up, { signal })
    return () => ends.abort()
  }, [navigator, route, content])
}
