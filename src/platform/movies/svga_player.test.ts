import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { SvgaPlayer } from './svga_player'

/** A canvas refuses such an ellipse, as browsers do. */
const ellipse = { kind: 'ellipse', place: [0, 0, -1, 1], matrix: [1, 0, 0, 1, 0, 0] }
const layouts = new Float32Array(400 * 9).fill(1)
const bad = {
  ...{ width: 9, height: 9, fps: 20, frames: 40, pictures: new Map() },
  sprites: [{ key: 'constructor', layouts, outlines: new Map([[1, { clip: '', shapes: [ellipse] }]]) }],
}
const good = { ...bad, frames: 400, sprites: [{ key: 'a', layouts, outlines: new Map() }] }
const release = vi.hoisted(() => vi.fn())
vi.mock('./svga_movie', () => ({
  openMovie: async (url: string) => {
    const movie = url.endsWith('bad.svga') ? bad : { ...good, strokes: Number.parseInt(url, 10) }
    return { movie, reach: (due: number) => due, release }
  },
}))

/** How long the screen's next frame takes, in milliseconds: what is drawn, and what else the phone does now and then. */
let drawing = 0
let busy = 0
let pause = 0
let frames = 0
/** Takes so long for each picture. */
const canvas = (time = 0) => {
  const draw = (name: string | symbol) => () => {
    if (name === 'clearRect') drawing += time
  }
  const brush = new Proxy({}, { get: (_, name) => draw(name), set: () => true })
  return { clientWidth: 9, clientHeight: 9, getContext: () => brush } as never
}

beforeEach(() => {
  vi.useFakeTimers()
  release.mockClear()
  const refuse = () => {
    throw new RangeError('negative')
  }
  vi.stubGlobal(
    'Path2D',
    class {
      ellipse = refuse
    },
  )
  vi.stubGlobal('devicePixelRatio', 2)
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) => {
    const time = Math.max(16, drawing + (frames++ % (pause + 1) ? 0 : busy))
    drawing = 0
    return setTimeout(() => draw(Date.now()), time)
  })
  busy = pause = frames = 0
  vi.stubGlobal('cancelAnimationFrame', clearTimeout)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('lets go of a movie that cannot be drawn, and says so once', async () => {
  const host = fakeHost()
  for (let time = 1; time <= 2; time++) {
    const player = new SvgaPlayer()
    player.attach(canvas())
    expect(await player.load('https://gifts/bad.svga')).toBe(true)
    const ended = player.playOnce()
    await vi.advanceTimersByTimeAsync(200)
    expect([await ended, player.loaded, release.mock.calls.length]).toEqual([false, false, time])
  }
  expect(host.argsOf('e')).toHaveLength(1)
})

it.each([
  ['lets go of a movie whose frames take too long', [0, 0], [200, 1, 1], [false, true, true]],
  ['lets go of movies that take too long together', [0, 0], [60, 60, 60, 1], [false, false, false, true]],
  ['leaves movies alone while the phone is busy', [200, 0], [1, 2], [true, true]],
  ['also where it is in a rhythm of its own', [200, 8], [1, 2], [true, true]],
  ['and when the app comes back to the front', [6000, 120], [1, 2], [true, true]],
])('%s', async (_, phone, times, stay) => {
  fakeHost()
  ;[busy = 0, pause = 0] = phone
  const players = times.map(() => new SvgaPlayer())
  for (const [place, player] of players.entries()) {
    player.attach(canvas(times[place]))
    await player.load(`${times[place]}.svga`)
    void player.playOnce()
  }
  await vi.advanceTimersByTimeAsync(15_000)
  expect(players.map(({ loaded }) => loaded)).toEqual(stay)
  for (const player of players) player.clear()
})

it('draws what is put into a place as large as it says, however large the place is', async () => {
  const player = new SvgaPlayer()
  const drawImage = vi.fn()
  const brush = new Proxy(
    {},
    { get: (_, name) => (name === 'drawImage' ? drawImage : () => {}), set: () => true },
  )
  player.attach({ clientWidth: 9, clientHeight: 9, getContext: () => brush } as never)
  await player.load('1.svga')
  player.fillSlot('a', { picture: 'line' as never, width: 60, height: 50 })
  const ended = player.playOnce()
  player.clear()
  expect([await ended, drawImage.mock.lastCall]).toEqual([false, ['line', 0, 0, 60, 50]])
})

it('plays a gift to its end on a slow phone, and leaves out moments', async () => {
  const player = new SvgaPlayer()
  player.attach(canvas(130))
  await player.load('130.svga', { duration: 8000 })
  const ended = player.playOnce()
  await vi.advanceTimersByTimeAsync(8500)
  expect(await ended).toBe(true)
})
