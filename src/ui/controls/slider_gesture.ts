import { type PointerEvent, useRef, useState } from 'react'

/** Pixels that a finger moves along the slider before it takes the thumb with it; a list may want to scroll. */
const SLOP = 4
/** A finger this near to a thumb's middle holds it where it touches it. */
const GRIP = 22

interface SliderMoves {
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
  /** Null until the finger moves: only then is it known which thumb it means. */
  thumb: number | null
  /** From the finger to the thumb's middle. */
  offset: number
}

/** The thumb that a touch means: the nearest, and of two at the same place the one on the side that the finger goes to. */
export function thumbAt(places: readonly number[], place: number, way = 0): number {
  const distances = places.map(other => Math.abs(other - place))
  const nearest = distances.indexOf(Math.min(...distances))
  const last = distances.lastIndexOf(Math.min(...distances))
  return (way || place - (places[nearest] ?? 0)) > 0 ? last : nearest
}

/** Lets the thumbs of a slider follow a finger or a mouse. Says which thumb is held. */
export function useSliderGesture({ places, radius, disabled, onMove, onEnd }: SliderMoves) {
  const hold = useRef<Hold | null>(null)
  const [held, setHeld] = useState<number | null>(null)

  const measure = (slider: HTMLElement) => {
    const { left, width } = slider.getBoundingClientRect()
    const length = Math.max(1, width - radius * 2)
    return { length, at: (x: number) => (x - left - radius) / length }
  }

  const down = (event: PointerEvent<HTMLElement>) => {
    if (disabled || hold.current || event.button !== 0) return
    hold.current = { pointer: event.pointerId, x: event.clientX, thumb: null, offset: 0 }
    event.currentTarget.setPointerCapture(event.pointerId)
  }

  const move = (event: PointerEvent<HTMLElement>) => {
    const now = hold.current
    if (now?.pointer !== event.pointerId) return
    const { length, at } = measure(event.currentTarget)
    const way = event.clientX - now.x
    if (now.thumb === null) {
      if (Math.abs(way) < SLOP) return
      now.thumb = thumbAt(places, at(now.x), way)
      const distance = ((places[now.thumb] ?? 0) - at(now.x)) * length
      if (Math.abs(distance) < GRIP) now.offset = distance
      setHeld(now.thumb)
    }
    onMove(now.thumb, Math.min(Math.max(at(event.clientX + now.offset), 0), 1))
  }

  const leave = (event: PointerEvent<HTMLElement>, tapped: boolean) => {
    const now = hold.current
    if (now?.pointer !== event.pointerId) return
    hold.current = null
    setHeld(null)
    if (now.thumb === null) {
      if (!tapped) return
      const place = measure(event.currentTarget).at(event.clientX)
      onMove(thumbAt(places, place), Math.min(Math.max(place, 0), 1))
    }
    onEnd()
  }

  const events = {
    onPointerDown: down,
    onPointerMove: move,
    onPointerUp: (event: PointerEvent<HTMLElement>) => leave(event, true),
    onPointerCancel: (event: PointerEvent<HTMLElement>) => leave(event, false),
  }
  return { held, events }
}
