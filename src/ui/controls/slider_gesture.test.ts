import { expect, it } from 'vitest'
import { thumbAt } from './slider_gesture'

it.each([
  { places: [0.2, 0.8], place: 0.4, thumb: 0 },
  { places: [0.2, 0.8], place: 0.6, thumb: 1 },
  { places: [0.5, 0.5], place: 0.6, thumb: 1 },
  { places: [0.5, 0.5], place: 0.4, thumb: 0 },
  { places: [0.5, 0.5], place: 0.52, way: -5, thumb: 0 },
  { places: [0.5, 0.5], place: 0.48, way: 5, thumb: 1 },
  { places: [0, 0], place: 0, way: 5, thumb: 1 },
  { places: [1, 1], place: 1, way: -5, thumb: 0 },
])('takes thumb $thumb of $places for a touch at $place that goes $way', ({ places, place, way, thumb }) => {
  expect(thumbAt(places, place, way)).toBe(thumb)
})
