import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { SvgaPlayer } from './svga_player'

/** A canvas refuses such an ellipse, as browsers do. */
const ellipse = { kind: 'ellipse', place: [0, 0, -1, 1], matrix: [1, 0, 0, 1, 0, 0] }
const frame = { alpha: 1, width: 9, height: 9, matrix: [1, 0, 0, 1, 0, 0], clip: '', shapes: [ellipse] }
const bad = {
  ...{ width: 9, height: 9, fps: 20, frames: 40, pictures: new Map() },
  sprites: [{ key: 'constructor', frames: [null, frame] }],
}
const release = vi.hoisted(() => vi.fn())
vi.mock('./svga_movie', () => ({ openMovie: async () => ({ movie: bad, release }) }))

beforeEach(() => {
  vi.useFakeTimers()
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
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) =>
    setTimeout(() => draw(Date.now()), 16),
  )
  vi.stubGlobal('cancelAnimationFrame', clearTimeout)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('lets go of a movie that cannot be drawn, and says so once', async () => {
  const host = fakeHost()
  const brush = new Proxy({}, { get: () => () => {}, set: () => true })
  const canvas = { clientWidth: 9, clientHeight: 9, getContext: () => brush }
  for (let time = 1; time <= 2; time++) {
    const player = new SvgaPlayer()
    player.attach(canvas as never)
    expect(await player.load('https://gifts/bad.svga')).toBe(true)
    const ended = player.playOnce()
    await vi.advanceTimersByTimeAsync(200)
    expect([await ended, player.loaded, release.mock.calls.length]).toEqual([false, false, time])
  }
  expect(host.argsOf('e')).toHaveLength(1)
})
