/*
 * Checks how a view's size and the pixel ratio become w and h, how the picture's address is
 * encoded, and which addresses count as animated. Prefix and ratio are shared module state, so
 * they are set again before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { windowMetrics } from '../../platform/host/window_metrics'
import { buildImageScaleUrl, imageScale, scaledImageUrl, scaledImageUrlWithMark } from './image_url'

beforeEach(() => {
  imageScale.prefix = 'https://scale/?url='
  windowMetrics.pixelRatio = 3
})

const sizesOf = (url: string) => /(&w=\d+)?(&h=\d+)?&s=80/.exec(url)?.[0].replace('&s=80', '')

// For 414 × 812 at ratio 3, the buckets 450 and 850 give 1350 and 2550 pixels, which the limits
// cut to 1080 and 1920. At 2.49 the factor is still 2, at 2.5 it is 3.
test.each([
  [3, 40, -1, '&w=150'],
  [3, 100, 100, '&w=450&h=450'],
  [2.49, 25, -1, '&w=100'],
  [2.5, 25, -1, '&w=150'],
  [1, 25, -1, '&w=100'],
  [3, 360, 0, '&w=1050'],
  [3, 414, 812, '&w=1080&h=1920'],
  [3, 0, 40, '&h=150'],
  [3, -1, -1, ''],
])('at ratio %d a view of %d × %d asks for "%s"', (ratio, width, height, sizes) => {
  windowMetrics.pixelRatio = ratio
  expect(sizesOf(scaledImageUrl('https://img/a.png', width, height))).toBe(sizes)
})

test('The address is one field, followed by the service’s others in their order', () => {
  expect(buildImageScaleUrl('https://img/a b.png?x=1&y=星', 50, 60)).toBe(
    'https://scale/?url=https%3A%2F%2Fimg%2Fa%20b.png%3Fx%3D1%26y%3D%E6%98%9F&w=50&h=60&s=80&c=0&o=0&t=0',
  )
  expect(scaledImageUrlWithMark('a.png', 150, 150)).toMatch(/&t=0&m=1$/)
  for (const url of [scaledImageUrl('', 40), scaledImageUrl(null, 40), scaledImageUrlWithMark('', 1, 1)]) {
    expect(url).toBe('')
  }
})

// The ending is looked for at the very end of the encoded address, so a query after ".gif" makes
// it count as still.
test.each([
  ['a.GIF', 1],
  ['a.WebP', 1],
  ['a.gif?v=2', 0],
  ['a.png', 0],
])('%s counts as animated: %d', (url, animated) => {
  expect(buildImageScaleUrl(url, 0, 0)).toContain(`&o=${animated}&`)
})

test('Pictures are scaled before the host has named its service', () => {
  imageScale.prefix = ''
  expect(scaledImageUrl('a.png')).toBe('/imageproxy2/dimgm/scaleImage?url=a.png&s=80&c=0&o=0&t=0')
})
