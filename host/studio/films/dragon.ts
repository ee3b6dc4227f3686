/*
 * Draws a dragon of one head and sixty scales, all placed on a single curve that is a function of
 * distance. Time becomes a distance along it; the scales lie behind that point and the pearl
 * ahead, so the body follows the head without any stored positions. Clouds drawn before and after
 * the dragon give depth, and the two portraits come last.
 */
import { clear, drawn, round } from '../canvas'
import { dot, put } from '../sprites'
import { cover, drawBurst, drawMedal, drawNight, drawShower, type MakeFilm, spring, through } from './film'

const rings = 60

/** Where the dragon's way leads: up and round, now near, now far. */
function way(along: number): { x: number; y: number; near: number } {
  // One full round takes about 3.14 along and climbs about 402 pixels. Sizes swing between 0.68
  // and 1.32.
  const turn = along * 2
  return { x: 165 * Math.sin(turn), y: 1330 - along * 128, near: 1 + 0.32 * Math.cos(turn) }
}

/** A dragon winds its way up through the clouds, after its pearl. */
export const dragon: MakeFilm = async ({ picture, sender, receiver }) => {
  const [head, scale, cloud, medal] = (await Promise.all(
    ['dragon_head', 'dragon_scale', 'cloud', 'medal'].map(name => picture(`effects/${name}`)),
  )) as [ImageBitmap, ImageBitmap, ImageBitmap, ImageBitmap]
  const night = drawNight('#06233a')
  const gold = dot('#ffd35c', 0.3)
  const pearl = drawn(128, 128, brush => {
    brush.fillStyle = round(
      brush,
      64,
      64,
      64,
      [0, '#ffffff'],
      [0.3, '#fff2b8'],
      [0.42, clear('#ffc23d', 0.6)],
      [1, clear('#ff9a1f', 0)],
    )
    brush.fillRect(0, 0, 128, 128)
  })
  return {
    length: 8.4,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.6, 1], [7.6, 1], [8.4, 0])
      cover(brush, night, shown)
      drawShower(brush, time, gold, { count: 40, size: [8, 26], fall: 120, opacity: shown })
      // From second 6 on the square makes it rush away: at 8 the place is 10.88 + 4 = 14.88, which
      // puts y near -575, above the picture.
      const place = time * 1.36 + Math.max(0, time - 6) ** 2
      const drawCloud = (x: number, y: number, size: number, pace: number) => {
        brush.globalAlpha = shown * 0.95
        put(brush, cloud, { x: x + Math.sin(time * pace) * 40, y, size })
        brush.globalAlpha = 1
      }
      drawCloud(-200, 330, 250, 0.7)
      drawCloud(190, 640, 290, 0.5)
      // From the tail on.
      for (let ring = rings; ring > 0; ring--) {
        const { x, y, near } = way(place - ring * 0.058)
        // The tail starts at about 0.28 of the thickness and reaches the whole at ring 42, where
        // (60 - 42 + 4) / 22 is 1.
        const thick = Math.sin(Math.min(1, (rings - ring + 4) / 22) * 1.57)
        put(brush, scale, { x, y, size: 118 * near * thick })
      }
      const at = way(place)
      // A point slightly further on gives the direction in which the head looks.
      const ahead = way(place + 0.06)
      const [dx, dy] = [ahead.x - at.x, ahead.y - at.y]
      brush.save()
      brush.translate(at.x, at.y)
      // The drawing looks to the left.
      brush.scale(dx > 0 ? -1 : 1, 1)
      // Mirroring already settles left or right, so only the steepness counts here, and less than
      // half of it: straight up would turn the head by about 40 degrees.
      brush.rotate(Math.atan2(-dy, Math.abs(dx)) * 0.45)
      put(brush, head, { x: -34, y: -34, size: 236 * at.near })
      brush.restore()
      const goal = way(place + 0.75)
      put(brush, pearl, { ...goal, size: 130 + 14 * Math.sin(time * 9) })
      drawCloud(-190, 870, 300, 0.6)
      drawBurst(brush, time, gold, {
        at: 6.3,
        life: 1.8,
        x: 0,
        y: 330,
        count: 80,
        reach: 420,
        size: 36,
        fall: 160,
      })
      const met = spring(time - 2.2) * through(time, [7.3, 1], [8, 0])
      // Only the portraits and their cloud may follow this line, since it ends the drawing while
      // they are away.
      if (met <= 0) return
      const y = 1010 + Math.sin(time * 2) * 6
      drawCloud(0, y + 60, 430 * met, 0.3)
      drawMedal(brush, [sender, medal], { x: -92, y, size: 160 * met })
      drawMedal(brush, [receiver, medal], { x: 92, y, size: 160 * met })
    },
  }
}
