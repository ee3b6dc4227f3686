import { reaction } from 'mobx'
import { type RefObject, useEffect, useRef } from 'react'
import { hostPort } from '../host/host_port'
import type { Navigator } from './navigator'
import type { Route } from './route'

/**
 * The browser's or the phone's back key closes the top route. One entry of the browser's history means "there
 * is something to go back to": it is made when a second route opens and taken away when only one is left, unless
 * that one answers the key itself. Web pages in frames add steps of their own above it, which go with their frame.
 */
export function useBackButton(navigator: Navigator): void {
  const forgetSteps = useRef(() => {})
  useEffect(() => {
    let guarded = false
    let isReturning = false
    /** How long the history is with that entry on top. */
    let length = 0
    const returnBelow = () => {
      isReturning = true
      // Only a new entry tells how many steps lie below it.
      if (history.length > length) history.pushState('back', '')
      history.go(length - 1 - history.length)
    }
    const guard = () => {
      if (isReturning || navigator.takesBack === guarded) return
      guarded = navigator.takesBack
      if (!guarded) return returnBelow()
      history.pushState('back', '')
      length = history.length
    }
    forgetSteps.current = () => {
      const hasSteps = length > 0 && history.length > length
      if (hasSteps && !isReturning && !document.querySelector('iframe')) returnBelow()
    }
    const onPop = () => {
      guarded = false
      if (!isReturning) navigator.back()
      isReturning = false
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
  // Each time that a route, and a frame with it, may have gone.
  useEffect(() => forgetSteps.current())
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
