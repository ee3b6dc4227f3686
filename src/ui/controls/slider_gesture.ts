import { type PointerEvent, useRef, useState } from 'react'

/** Pixels that a finger moves along the slider before it takes the thumb with it; a list may want to scroll. */
const SLOP = 4
/** A finger this near to a thumb's middle holds it where it touches it. */
const GRIP = 22

export interface SliderMoves {
  /** Where the thumbs are, from 0 to 1, lowest first. */
  places: readonly number[]
  radius: number
  disabled: boolean
  onMove: (thumb: number, place: number) => void
  onEnd: () => void
}

interface Hold {
  pointer: number
  x: number
  thumb: number
  /** From the finger to the thumb's middle. */
  offset: number
  moving: boolean
}

/** The thumb that a touch means: the nearest, and of two at the same place the one that can go there. */
export function thumbAt(places: readonly number[], place: number): number {
  const distances = places.map(other => Math.abs(other - place))
  const nearest = distances.indexOf(Math.min(...distances))
  const last = distances.lastIndexOf(Math.min(...distances))
  return place > (places[nearest] ?? 0) || places[last] === 0 ? last : nearest
}

/** Lets the thumbs of a slider follow a finger or a mouse. Says which thumb is held. */
export function useSliderGesture({ places, radius, disabled, onMove, onEnd }: SliderMoves) {
  const hold = useRef<Hold | null>(null)
  const [held, setHeld] = useState<number | null>(null)

  const place = (event: PointerEvent, offset: number) => {
    const { left, width } = event.currentTarget.getBoundingClientRect()
    const way = Math.max(1, width - radius * 2)
    return { at: (event.clientX + offset - left - radius) / way, way }
  }

  const down = (event: PointerEvent<HTMLElement>) => {
    if (disabled || hold.current || event.button !== 0) return
    const { at, way } = place(event, 0)
    const thumb = thumbAt(places, at)
    const distance = ((places[thumb] ?? 0) - at) * way
    const offset = Math.abs(distance) < GRIP ? distance : 0
    hold.current = { pointer: event.pointerId, x: event.clientX, thumb, offset, moving: false }
    event.currentTarget.setPointerCapture(event.pointerId)
  }

  const move = (event: PointerEvent<HTMLElement>) => {
    const now = hold.current
    if (now?.pointer !== event.pointerId) return
    if (!now.moving && Math.abs(event.clientX - now.x) < SLOP) return
    now.moving = true
    setHeld(now.thumb)
    onMove(now.thumb, Math.min(Math.max(place(event, now.offset).at, 0), 1))
  }

  const leave = (event: PointerEvent<HTMLElement>, tapped: boolean) => {
    const now = hold.current
    if (now?.pointer !== event.pointerId) return
    hold.current = null
    setHeld(null)
    if (!now.moving && tapped) onMove(now.thumb, Math.min(Math.max(place(event, 0).at, 0), 1))
    if (now.moving || tapped) onEnd()
  }

  const events = {
    onPointerDown: down,
    onPointerMove: move,
    onPointerUp: (event: PointerEvent<HTMLElement>) => leave(event, true),
    onPointerCancel: (event: PointerEvent<HTMLElement>) => leave(event, false),
  }
  return { held, events }
}
