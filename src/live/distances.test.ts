import { expect, it } from 'vitest'
import { windowMetrics } from '../platform/host/window_metrics'
import {
  belowVideos,
  chatHeightBelowVideos,
  distancesOf,
  entrancePlace,
  panelHeight,
  passingPlace,
  sheetHeight,
} from './distances'
import type { LiveRoom } from './live_room'

/** Two gifts that pass, and the scores of two linked videos with their givers. */
const GIFTS = 93
const SCORES = 99

it.each([
  [360, 640, 0, 0],
  [360, 800, 24, 0],
  [375, 667, 20, 0],
  [375, 812, 44, 34],
  [390, 844, 47, 34],
  [430, 932, 59, 34],
])(
  'on a screen of %i x %i gifts lie over no scores, givers, chat or entrance',
  (width, height, topInset, bottomInset) => {
    Object.assign(windowMetrics, { width, height, topInset, bottomInset })
    for (const isOwn of [true, false]) {
      const strip = belowVideos(isOwn)
      const chat = distancesOf(isOwn).aboveButtons + bottomInset + chatHeightBelowVideos(isOwn)
      const room = { isOwn, resultHeight: 0 } as LiveRoom
      const place = passingPlace(room)
      const isBelow = place >= chat && place + GIFTS <= strip
      expect(isBelow || place >= strip + SCORES).toBe(true)
      const line = entrancePlace(room) + 25
      expect(line + 50 <= place || line >= place + GIFTS).toBe(true)
      expect(chatHeightBelowVideos(isOwn)).toBeGreaterThan(80)
    }
    expect(distancesOf(true).aboveButtons + bottomInset + panelHeight(true)).toBeLessThan(belowVideos(true))
  },
)

it.each([
  [360, 640, false],
  [375, 667, false],
  [375, 812, true],
  [390, 844, true],
])(
  'a sheet is lower only over a PK on a short screen: on %i x %i its height is whole: %s',
  (width, height, isWhole) => {
    Object.assign(windowMetrics, { width, height, topInset: 20, bottomInset: 0 })
    const heightIn = (sharesScreen: boolean) => sheetHeight({ isOwn: true, sharesScreen } as LiveRoom, 424)
    expect([heightIn(false), heightIn(true) === 424]).toEqual([424, isWhole])
  },
)
