import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { SvgaPlayer } from './svga_player'

/** A canvas refuses such an ellipse, as browsers do. */
const ellipse = { kind: 'ellipse', place: [0, 0, -1, 1], matrix: [1, 0, 0, 1, 0, 0] }
const frame = { alpha: 1, width: 9, height: 9, matrix: [1, 0, 0, 1, 0, 0], clip: '', shapes: [ellipse] }
const bad = {
  ...{ width: 9, height: 9, fps: 20, frames: 40, pictures: new Map() },
  sprites: [{ key: 'constructor', frames: [null, frame] }],
}
const good = {
  ...bad,
  frames: 400,
  sprites: [{ key: 'a', frames: Array(400).fill({ ...frame, shapes: [] }) }],
}
const release = vi.hoisted(() => vi.fn())
vi.mock('./svga_movie', () => ({
  openMovie: async (url: string) => ({ movie: url.endsWith('bad.svga') ? bad : good, release }),
}))

/** Whether the screen's next frame comes late. */
let isBusy = () => false
let drawn = false
const canvas = () => {
  const draw = () => {
    drawn = true
  }
  const brush = new Proxy({}, { get: () => draw, set: () => true })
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
    const time = isBusy() ? 200 : 16
    drawn = false
    return setTimeout(() => draw(Date.now()), time)
  })
  isBusy = () => false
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
  ['lets go of a movie whose frames take too long', () => drawn, false],
  ['leaves a movie alone while the phone is busy', () => true, true],
])('%s', async (_, busy, stays) => {
  fakeHost()
  isBusy = busy
  const player = new SvgaPlayer()
  player.attach(canvas())
  await player.load('https://gifts/good.svga')
  void player.playOnce()
  await vi.advanceTimersByTimeAsync(5000)
  expect([player.loaded, release.mock.calls.length]).toEqual([stays, stays ? 0 : 1])
})
