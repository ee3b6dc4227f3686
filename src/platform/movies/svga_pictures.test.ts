import { beforeEach, expect, it, vi } from 'vitest'
import { MOST } from '../limits'
import { type OpenMovie, SvgaPictures } from './svga_pictures'

/** Pictures are opened when a test says so. */
const decoder = vi.hoisted(() => ({ ready: Promise.resolve(), open: 0, most: 0 }))
const isWhole = ({ type }: Blob) => type !== 'broken'
vi.mock('./svga_decoder', () => ({
  pictureDecoder: {
    decode: async (files: Blob[]) => {
      await decoder.ready
      decoder.open += files.filter(isWhole).length
      decoder.most = Math.max(decoder.most, decoder.open)
      return files.map(file => (isWhole(file) ? { close: () => decoder.open-- } : null))
    },
  },
}))

const settle = () => new Promise(done => setTimeout(done))
/** So many pictures that fill a screen, one after another. */
const sequence = (count: number, { pixels = 1_000_000, broken = [] as number[] } = {}) => {
  const keys = Array.from({ length: count }, (_, place) => `p${place}`)
  const sprites = keys.map((key, place) => {
    const layouts = new Float32Array(count * 9)
    layouts[place * 9] = 1
    return { key, layouts, outlines: new Map() }
  })
  const fileAt = (place: number) => new Blob([], { type: broken.includes(place) ? 'broken' : '' })
  const pictures = new Map(keys.map((key, place) => [key, { file: fileAt(place), pixels }]))
  return new SvgaPictures({ width: 9, height: 9, fps: 20, frames: count, strokes: 1, sprites, pictures })
}
const pictureOf = ({ movie }: OpenMovie, moment: number) => movie.pictures.has(`p${moment}`)

beforeEach(() => {
  Object.assign(decoder, { ready: Promise.resolve(), open: 0, most: 0 })
})

it('shows every moment of a long film, again and again, and never holds more than a phone has room for', async () => {
  const film = await sequence(100).open()
  for (let moment = 0; moment < 250; moment++) {
    expect([film.reach(moment % 100), pictureOf(film, moment % 100)]).toEqual([moment % 100, true])
    await settle()
  }
  expect(decoder.most * 1_000_000).toBeLessThanOrEqual(MOST.open)
  film.release()
  expect(decoder.open).toBe(0)
})

it('keeps all pictures of a small film until nobody shows it any more', async () => {
  const film = sequence(10)
  const [one, other] = [await film.open(), await film.open()]
  expect([one.reach(9), other.reach(3), decoder.open]).toEqual([9, 3, 10])
  one.release()
  expect(decoder.open).toBe(10)
  other.release()
  expect(decoder.open).toBe(0)
})

it('leaves out moments where pictures come late, and closes what comes after the end', async () => {
  const film = await sequence(100).open()
  const late = async (due: number) => {
    let open = () => {}
    decoder.ready = new Promise(done => {
      open = done
    })
    const shown = film.reach(due)
    await settle()
    return [shown, pictureOf(film, shown), open] as const
  }
  const [first, isThere, open] = await late(40)
  expect([first, isThere]).toEqual([23, true])
  open()
  await settle()
  expect(film.reach(43)).toBe(41)
  const [, , openLast] = await late(80)
  film.release()
  openLast()
  await settle()
  expect(decoder.open).toBe(0)
})

it('refuses a film whose first picture would fill a phone', async () => {
  await expect(sequence(2, { pixels: 25_000_000 }).open()).rejects.toThrow('too many pixels')
  expect(decoder.most).toBe(0)
})

it('plays on without a broken picture, and refuses a film that has no other', async () => {
  const film = await sequence(4, { broken: [0, 2] }).open()
  expect([film.reach(2), film.reach(3), decoder.open]).toEqual([2, 3, 2])
  film.release()
  expect(decoder.open).toBe(0)
  await expect(sequence(2, { broken: [0, 1] }).open()).rejects.toThrow('broken')
})
