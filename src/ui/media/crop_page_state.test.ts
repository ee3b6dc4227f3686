import { expect, test } from 'vitest'
import { areaInFrame } from './crop_page_state'
import { containedSize, coveringSize, zoomedAt } from './zoom'

const photo = { width: 3000, height: 4000 }
const square = { width: 300, height: 300 }

test('A frame is as large as its space lets it be', () => {
  const space = { width: 343, height: 600 }
  expect(containedSize({ width: 500, height: 500 }, space)).toEqual({ width: 343, height: 343 })
  expect(containedSize({ width: 1080, height: 1920 }, space)).toEqual({ width: 337.5, height: 600 })
})

test('The result is what was seen in the frame', () => {
  expect(coveringSize(photo, square)).toEqual({ width: 300, height: 400 })
  const middle = { scale: 1, x: 0, y: 0 }
  expect(areaInFrame(photo, square, middle)).toEqual({ left: 0, top: 500, width: 3000, height: 3000 })
  expect(areaInFrame(photo, square, { ...middle, y: 50 })).toMatchObject({ top: 0 })
  // Twice as large around the upper left corner of the frame, which stays there.
  const corner = zoomedAt(middle, 2, { x: -150, y: -150 })
  expect(areaInFrame(photo, square, corner)).toEqual({ left: 0, top: 500, width: 1500, height: 1500 })
})
