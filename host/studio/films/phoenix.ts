/*
 * Lets a bird put together from three pictures rise in a curve, hover, and fly off over the upper
 * edge. draw works out one place and size per frame, and the halo, the flames and the bird all use
 * them, so they travel together. The layers are painted from back to front: night, embers, halo,
 * flames, bird, burst, and the caller's portrait on top.
 */
import { type Brush, clear, drawn, round } from '../canvas'
import { dot, put } from '../sprites'
import { cover, drawBurst, drawMedal, drawNight, drawShower, type MakeFilm, spring, through } from './film'

/** Its drawing is this large; wings turn about their shoulders, counted from its middle. */
const size = 420
const shoulders = { left: [-26, 44], right: [30, 56] } as const

/** A bird of fire rises from the ashes and carries the one who called it. */
export const phoenix: MakeFilm = async ({ picture, sender }) => {
  // The names must stay in the order of the variables on the left; the cast would hide a mix-up.
  const [left, body, right, medal] = (await Promise.all(
    ['phoenix_left', 'phoenix_body', 'phoenix_right', 'medal'].map(name => picture(`effects/${name}`)),
  )) as [ImageBitmap, ImageBitmap, ImageBitmap, ImageBitmap]
  const night = drawNight('#2a0618')
  const [ember, flame] = [dot('#ffb347', 0.3), dot('#ff5a1f', 0.15)]
  const halo = drawn(256, 256, brush => {
    brush.fillStyle = round(
      brush,
      128,
      128,
      128,
      [0, clear('#fff3b0', 0.95)],
      [0.35, clear('#ff9a3c', 0.6)],
      [1, clear('#ff3d2e', 0)],
    )
    brush.fillRect(0, 0, 256, 256)
  })

  // Moves the origin to the shoulder, so that the wing turns about it and not about the middle of
  // its picture. The same offset is taken off again when drawing: with lift at 0 the wing lies
  // exactly on the body's square.
  function drawWing(brush: Brush, wing: ImageBitmap, side: 'left' | 'right', lift: number): void {
    const [x, y] = shoulders[side]
    brush.save()
    brush.translate(x, y)
    // Opposite signs make both wings beat as mirror images.
    brush.rotate(side === 'left' ? lift : -lift)
    // Seen from the front, a lowered wing is shorter.
    brush.scale(1 - 0.25 * Math.abs(lift), 1)
    brush.drawImage(wing, -size / 2 - x, -size / 2 - y, size, size)
    brush.restore()
  }

  return {
    length: 7.4,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.6, 1], [6.5, 1], [7.4, 0])
      cover(brush, night, shown)
      brush.globalCompositeOperation = 'lighter'
      drawShower(brush, time, ember, { count: 46, size: [8, 30], fall: -170, opacity: shown })
      // Up from below in a curve, then out of sight.
      const x = through(time, [0.3, -300], [1.3, 130], [2.2, 0])
      // Begins at 1250, below the picture's height of 1170, and ends at -420. The drawing is then
      // 336 high, so the bird is wholly out of sight.
      const y = through(time, [0.3, 1250], [2.2, 470], [6, 470], [7, -420]) + 16 * Math.sin(time * 2.4)
      const large = through(time, [0.3, 0.5], [2.2, 1.22], [6, 1.22], [7, 0.8])
      brush.globalAlpha = shown * (0.7 + 0.2 * Math.sin(time * 9))
      put(brush, halo, { x, y, size: 760 * large })
      brush.globalCompositeOperation = 'source-over'
      brush.globalAlpha = 1
      // Each of the 34 flames lives about 0.77 seconds and starts again, shifted by its number so
      // that they don't pulse together. Opacity and size both reach 0 at the end of a life, which
      // hides the restart.
      for (let spark = 0; spark < 34; spark++) {
        // Flames that its wings leave behind.
        const age = (time * 1.3 + spark / 34) % 1
        // Depends on the number only, so a flame keeps its side for the whole film.
        const way = Math.sin(spark * 12.9) * 190
        brush.globalAlpha = (1 - age) * 0.9 * shown
        put(brush, flame, {
          x: x + way * (1 + age * 0.4),
          y: y + 40 + age * 330,
          size: 74 * large * (1 - age),
        })
      }
      brush.globalAlpha = 1
      brush.save()
      brush.translate(x, y)
      brush.scale(large, large)
      brush.rotate(through(time, [0.3, 0.5], [1.3, -0.3], [2.2, 0]))
      // Swings between -0.56 and 0.08, about one beat a second, so the wings spend most of it on
      // one side of level.
      const lift = 0.32 * Math.sin(time * 6) - 0.24
      // The left wing goes behind the body and the right one in front.
      drawWing(brush, left, 'left', lift)
      brush.drawImage(body, -size / 2, -size / 2, size, size)
      drawWing(brush, right, 'right', lift)
      brush.restore()
      drawBurst(brush, time, ember, {
        at: 2.1,
        life: 1.6,
        x: 0,
        y: 470,
        count: 70,
        reach: 420,
        size: 40,
        fall: 120,
      })
      // The portrait springs up once the bird hovers, and shrinks away from 6 to 6.6 while the
      // bird leaves.
      const worn = spring(time - 2.7) * through(time, [6, 1], [6.6, 0])
      if (worn > 0) drawMedal(brush, [sender, medal], { x: 0, y: 850, size: 210 * worn })
    },
  }
}
