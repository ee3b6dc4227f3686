import { deflateSync } from 'node:zlib'
import { expect, it } from 'vitest'
import { bytes, float, int, record } from '../../../assets/kit/svga.mjs'
import { MOST } from '../limits'
import { readSvga } from './svga_file'
import { frameAt } from './svga_frames'

// What fills a phone takes a test long, too.
Object.assign(MOST, { bytes: 10_000, parts: 100, strokes: 100 })

const head = record(2, float(1, 100), float(2, 80), int(3, 20), int(4, 3))
const movie = (...parts: Uint8Array[]) => deflateSync(Buffer.concat([head, ...parts]))
/** The first bytes of a PNG say how large it is. */
const picture = (key: string, side: number) => {
  const png = Buffer.alloc(24)
  png.writeUInt32BE(0x89504e47)
  png.writeUInt32BE(side, 16)
  png.writeUInt32BE(side, 20)
  return record(3, bytes(1, key), bytes(2, png))
}

const drawn = (...parts: Uint8Array[]) => record(4, record(2, float(1, 1), ...parts))
/** A shape that is no more than many dashes. */
const dashed = (...shape: Uint8Array[]) =>
  record(5, ...shape, record(10, record(2, float(4, 1)), float(3, 1), float(7, 0.01)))
/** A place for a picture as large as the movie. */
const covering = (scale: number) =>
  Buffer.concat([record(2, float(3, 100), float(4, 80)), record(3, float(1, scale), float(4, 1))])

it('reads pictures and outlines, whatever they are called', () => {
  const red = record(10, record(1, float(1, 1), float(4, 0.5)), float(3, 2), int(4, 1))
  const disc = record(5, int(1, 2), record(4, float(1, 5), float(3, 9), float(4, 9)), red)
  const place = [record(2, float(3, 30), float(4, 20)), record(3, float(2, 1), float(3, -1), float(5, 7))]
  const frames = [
    record(2, float(1, 1), ...place, disc),
    record(2, float(1, 1), record(5, int(1, 3))),
    record(2),
  ]
  const { sprites, pictures, ...size } = readSvga(
    movie(
      picture('constructor', 8),
      record(3, bytes(1, 'sound'), bytes(2, 'ID3')),
      record(4, bytes(1, 'constructor'), ...frames),
    ),
  )
  expect(size).toEqual({ width: 100, height: 80, fps: 20, frames: 3, strokes: 4.25 })
  expect([...pictures.keys()]).toEqual(['constructor'])
  const [first, second, third] = [0, 1, 2].map(moment => sprites[0] && frameAt(sprites[0], moment))
  expect([sprites[0]?.key, third]).toEqual(['constructor', null])
  expect(first).toMatchObject({ width: 30, height: 20, matrix: [0, 1, -1, 0, 7, 0, 0, 0, 0] })
  expect(first?.shapes).toMatchObject([
    { kind: 'ellipse', fill: 'rgb(255,0,0, 0.5)', width: 2, cap: 'round' },
  ])
  expect(second?.shapes).toEqual(first?.shapes)
})

it.each<[string, () => Uint8Array]>([
  ['is cut off', () => movie(bytes(4, 'x').subarray(0, -1))],
  ['has no frames', () => deflateSync(record(2, float(1, 100), float(2, 80)))],
  ['has too many bytes', () => deflateSync(Buffer.alloc(10_001))],
  ['is too wide or too high', () => movie(record(4, record(2, record(2, float(3, 16_000)))))],
  ['has too many parts', () => movie(record(4, Buffer.alloc(202, record(2))))],
  ['has too many parts', () => movie(Buffer.alloc(202, record(4)))],
  ['has too many parts', () => movie(record(2, float(1, 1), float(2, 1), int(3, 1), int(4, 4e9)))],
])('refuses a file that %s', (why, file) => {
  expect(() => readSvga(file())).toThrow(why)
})

it('takes a long wave of dashes', () => {
  const wave = `M20 300c20 -40 40 -40 60 0${'s40 40 60 0s40 -40 60 0'.repeat(5)}`
  const dashes = record(10, record(2, float(4, 1)), float(3, 1), float(7, 4), float(8, 4))
  expect(readSvga(movie(drawn(record(5, record(2, bytes(1, wave)), dashes)))).sprites).toHaveLength(1)
})

it.each<[string, () => Uint8Array[]]>([
  ['a circle of many dashes', () => [drawn(dashed(int(1, 2), record(4, float(3, 100), float(4, 100))))]],
  ['an outline of many dashes', () => [drawn(dashed(record(2, bytes(1, 'M9e3 0L0 0zL0 0Z'))))]],
  [
    'a curve that goes on and on',
    () => [drawn(dashed(record(2, bytes(1, `M0 0Q7 0 0 0t${'0 0 '.repeat(99)}`))))],
  ],
  ['an outline of many corners', () => [drawn(bytes(4, `M0 0${'L1 1'.repeat(600)}`))]],
  ['many pictures as large as the movie', () => Array.from({ length: 4 }, () => drawn(covering(1)))],
  ['a picture of no size', () => [drawn(covering(Number.NaN))]],
])('refuses a file that would take a canvas long: %s', (_, parts) => {
  expect(() => readSvga(movie(...parts()))).toThrow('too many strokes')
})
