/*
 * Makes an eight-second film in which a lit wheel springs up, turns, and stops with both portraits
 * at the top. The pictures are opened and the sprites made once; draw then works out each frame
 * from the time alone. One turn value steers the wheel, its bulbs and its cabins, so they stay
 * together.
 */
import type { Brush } from '../canvas'
import { dot, paths, put, shape, star } from '../sprites'
import { cover, drawBurst, drawNight, drawShower, type MakeFilm, spring, through } from './film'

const hub = { x: 0, y: 500 }
const radius = 212
const cabins = 8

/** Two people go round, and stay for a while at the top. */
export const ferrisWheel: MakeFilm = async ({ picture, sender, receiver }) => {
  const open = (...names: string[]) => Promise.all(names.map(name => picture(`effects/${name}`)))
  const [[wheel, stand], gondolas] = await Promise.all([
    open('wheel', 'wheel_stand') as Promise<[ImageBitmap, ImageBitmap]>,
    open('cabin_1', 'cabin_2', 'cabin_3', 'cabin_4'),
  ])
  const balloon = await picture('gifts/balloon')
  const night = drawNight('#230c46')
  const [bulb, sparkle, heart] = [dot('#fff0b0', 0.3), star('#ffd3f0'), shape(paths.heart, '#ff5c94')]
  const riders = [sender, receiver]

  // Cabins 0 and 1 carry the riders. With turn at 0 they hang 22.5 degrees left and right of the
  // top, because of the half step taken off the number.
  function drawCabin(brush: Brush, number: number, turn: number, time: number): void {
    const angle = turn + ((number - 0.5) * 2 * Math.PI) / cabins - Math.PI / 2
    const gondola = gondolas[number % gondolas.length]
    if (!gondola) return
    brush.save()
    // Only the place goes round; the cabin itself isn't rotated by turn, so it stays upright.
    brush.translate(Math.cos(angle) * (radius - 14), Math.sin(angle) * (radius - 14))
    // It swings against the way it goes.
    brush.rotate(0.12 * Math.sin(time * 2.1 + number))
    const rider = riders[number]
    const size = rider ? 1.3 : 1
    brush.scale(size, size)
    brush.drawImage(gondola, -52, -4, 104, 120)
    if (rider) put(brush, rider, { x: 0, y: 64, size: 66 })
    brush.restore()
  }

  return {
    length: 8,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.7, 1], [7.2, 1], [8, 0])
      cover(brush, night, shown)
      drawShower(brush, time, sparkle, { count: 24, size: [8, 22], fall: -14, opacity: shown })
      drawShower(brush, time, balloon, { count: 7, size: [46, 90], fall: -95, opacity: shown, turns: true })
      const size = spring(time - 0.4)
      if (size <= 0) return
      brush.save()
      // Rises 380 as it grows to full size, and drops out of sight from 6.9 on.
      brush.translate(hub.x, hub.y + 380 * (1 - size) + through(time, [6.9, 0], [7.9, 1100]))
      brush.scale(size, size)
      brush.drawImage(stand, -200, -14, 400, 358)
      const turn = through(time, [0.4, -5.2], [5.2, 0])
      put(brush, wheel, { x: 0, y: 0, size: radius * 2.12, turn })
      brush.globalCompositeOperation = 'lighter'
      for (let light = 0; light < 24; light++) {
        const angle = turn + (light * Math.PI) / 12
        // One bulb in three is bright, and the pattern moves on five times a second. 24 divides by
        // 3, so it closes without a seam.
        brush.globalAlpha = (light + Math.floor(time * 5)) % 3 ? 0.25 : 1
        put(brush, bulb, { x: Math.cos(angle) * 198, y: Math.sin(angle) * 198, size: 30 })
      }
      brush.globalAlpha = 1
      brush.globalCompositeOperation = 'source-over'
      // Counts down so that the larger cabins of the riders, 1 and 0, are painted last, over their
      // neighbours.
      for (let number = cabins - 1; number >= 0; number--) drawCabin(brush, number, turn, time)
      brush.restore()
      // After restore, so these places count from the picture's upper edge. The first burst comes
      // as the wheel stops at 5.2.
      for (const [at, x] of [
        [5.2, 0],
        [5.7, -120],
        [6.1, 120],
      ] as const)
        drawBurst(brush, time, heart, { at, life: 1.7, x, y: 240, count: 16, reach: 210, size: 34, fall: 60 })
    },
  }
}
