import { expect, it } from 'vitest'
import { type HeartParticle, HeartPathPainter } from './heart_path_painter'

const heart = (startMs: number): HeartParticle => ({
  startMs,
  imageKey: 0,
  controlPoints: [
    { x: 0, y: 200 },
    { x: 0, y: 200 },
    { x: 80, y: 0 },
    { x: 80, y: 0 },
  ],
  size: 25,
})

it('draws each heart on its path, weaker with its age, and forgets it after five seconds', () => {
  const drawn: number[][] = []
  const canvas = {
    globalAlpha: 1,
    drawImage(_: unknown, x: number, y: number) {
      drawn.push([x, y, Math.round(this.globalAlpha * 255)])
    },
  }
  const hearts = [heart(0), heart(2500)]
  const painter = new HeartPathPainter(hearts, new Map([[0, {} as CanvasImageSource]]))
  const paint = (now: number) => painter.paint(canvas as unknown as CanvasRenderingContext2D, now)
  paint(2500)
  expect(drawn.splice(0)).toEqual([
    [40, 100, 127],
    [0, 200, 255],
  ])
  paint(4999)
  expect(drawn.splice(0)).toHaveLength(2)
  paint(5000)
  expect(drawn).toHaveLength(1)
  expect(hearts).toHaveLength(1)
})
