import { expect, test } from 'vitest'
import { FingerTrail } from './finger_trail'

const at = (timeStamp: number, clientY: number) => ({ timeStamp, clientX: 0, clientY })

test.each<[string, [number, number][], number, number]>([
  [
    'its last tenth of a second counts',
    [
      [0, 0],
      [50, 500],
      [100, 500],
      [150, 600],
    ],
    160,
    2,
  ],
  [
    'one that rested has none',
    [
      [0, 0],
      [50, 500],
    ],
    160,
    0,
  ],
  [
    'a busy phone tells of few steps',
    [
      [0, 0],
      [80, 160],
    ],
    170,
    2,
  ],
  ['a tap', [[0, 10]], 50, 0],
])('The speed of a finger: %s', (_, points, up, speed) => {
  const [down = [0, 0], ...moves] = points
  const trail = new FingerTrail(at(...down))
  for (const move of moves) trail.add(at(...move))
  expect(trail.speedAt(up).y).toBe(speed)
})
