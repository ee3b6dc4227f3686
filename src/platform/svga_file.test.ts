import { deflateSync } from 'node:zlib'
import { expect, it } from 'vitest'
import { bytes, float, int, record } from '../../assets/kit/svga.mjs'
import { MOST, readSvga } from './svga_file'

// What fills a phone takes a test long, too.
Object.assign(MOST, { bytes: 10_000, parts: 100 })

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
  expect(size).toEqual({ width: 100, height: 80, fps: 20, frames: 3 })
  expect([...pictures.keys()]).toEqual(['constructor'])
  const [sprite] = sprites
  expect([sprite?.key, sprite?.frames[2]]).toEqual(['constructor', null])
  expect(sprite?.frames[0]).toMatchObject({ width: 30, height: 20, matrix: [0, 1, -1, 0, 7, 0, 0, 0, 0] })
  expect(sprite?.frames[0]?.shapes).toMatchObject([
    { kind: 'ellipse', fill: 'rgb(255,0,0, 0.5)', width: 2, cap: 'round' },
  ])
  expect(sprite?.frames[1]?.shapes).toEqual(sprite?.frames[0]?.shapes)
})

it.each<[string, () => Uint8Array]>([
  ['is cut off', () => movie(bytes(4, 'x').subarray(0, -1))],
  ['has no frames', () => deflateSync(record(2, float(1, 100), float(2, 80)))],
  ['has too many bytes', () => deflateSync(Buffer.alloc(10_001))],
  ['has too many pixels', () => movie(...['a', 'b'].map(key => picture(key, 6000)))],
  ['is too wide or too high', () => movie(record(4, record(2, record(2, float(3, 16_000)))))],
  ['has too many parts', () => movie(record(4, Buffer.alloc(202, record(2))))],
])('refuses a file that %s', (why, file) => {
  expect(() => readSvga(file())).toThrow(why)
})
