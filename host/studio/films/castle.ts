/*
 * Prepares the pictures of a film of 7.6 seconds once, then draws any moment of it from the time
 * alone, keeping nothing between two calls. The order of drawing is the depth: night, sparkles,
 * halo, fireworks, castle, mist, clouds, the pair of portraits and the petals in front. x 0 is the
 * middle of the picture, and y grows downwards.
 */
import { clear, down, drawn, round } from '../canvas'
import { dot, paths, put, shape, star } from '../sprites'
import { cover, drawBurst, drawMedal, drawNight, drawShower, type MakeFilm, spring, through } from './film'

/** Where its walls come out of the clouds. */
const base = 930

/**
 * Fireworks as second, x, y and colour. Each lasts 1.5 seconds, so the last is over at 7.1, before
 * the film ends.
 */
const shows = [
  [2.3, -150, 250, '#ff8fc7'],
  [2.8, 140, 190, '#8fd3ff'],
  [3.5, -40, 130, '#ffe27a'],
  [4.1, 170, 300, '#c9a6ff'],
  [4.5, -170, 170, '#8fffd0'],
  [5.1, 20, 230, '#ff8fc7'],
  [5.6, 130, 130, '#ffe27a'],
] as const

/** A castle rises out of the clouds, for two. */
export const castle: MakeFilm = async ({ picture, sender, receiver }) => {
  const [house, cloud, medal] = await Promise.all(
    ['castle', 'cloud', 'medal'].map(name => picture(`effects/${name}`)),
  )
  if (!house || !cloud || !medal) throw new Error('The castle is not complete')
  const night = drawNight('#1b0f4a')
  const [sparkle, petal, heart] = [
    star('#ffe9a8'),
    shape(paths.petal, '#ffb3d1'),
    shape(paths.heart, '#ff4f8b'),
  ]
  // One dot for each firework, found again by the same index while drawing.
  const lights = shows.map(([, , , colour]) => dot(colour, 0.2))
  const halo = drawn(256, 256, brush => {
    brush.fillStyle = round(brush, 128, 128, 128, [0, clear('#ffe9b0', 0.9)], [1, clear('#ff9ad0', 0)])
    brush.fillRect(0, 0, 256, 256)
  })
  // The mist changes only from top to bottom, so a strip 8 wide can be stretched to 660 without
  // harm.
  const mist = drawn(8, 100, brush => {
    brush.fillStyle = down(brush, 0, 100, [0, '#e9e2ff00'], [0.35, '#e9e2ffd0'], [1, '#e9e2ff00'])
    brush.fillRect(0, 0, 8, 100)
  })
  return {
    length: 7.6,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.7, 1], [6.8, 1], [7.6, 0])
      cover(brush, night, shown)
      drawShower(brush, time, sparkle, { count: 26, size: [8, 24], fall: -12, opacity: shown })
      // One value raises the castle from 0.7 on and lets it sink again between 6.6 and 7.5; the
      // halo takes its strength from it too.
      const up = spring(time - 0.7) * through(time, [6.6, 1], [7.5, 0])
      brush.globalAlpha = up * (0.75 + 0.15 * Math.sin(time * 4))
      put(brush, halo, { x: 0, y: base - 240, size: 720 })
      brush.globalAlpha = 1
      for (const [index, [at, x, y]] of shows.entries()) {
        const light = lights[index]
        if (light)
          drawBurst(brush, time, light, {
            at,
            life: 1.5,
            x,
            y,
            count: 44,
            reach: 175,
            size: 34,
            fall: 70,
            flash: light,
          })
      }
      // What is still in the ground is not drawn.
      const above = Math.min(1, up)
      // The foot stays at the base while the upper part shows. With up at 0.5, the upper half of
      // the picture fills y 695 to 930. Above 1 the whole picture is stretched upwards.
      if (up > 0)
        brush.drawImage(house, 0, 0, house.width, house.height * above, -235, base - 470 * up, 470, 470 * up)
      brush.globalAlpha = shown
      brush.drawImage(mist, -330, base - 10, 660, 210)
      for (const [index, x] of [-250, -90, 80, 240, -170, 10, 170].entries()) {
        // The last three clouds are larger, lie 40 lower and cover the first four.
        const front = index > 3
        const drift = Math.sin(time * 0.9 + index * 2) * 14
        brush.globalAlpha = shown
        put(brush, cloud, {
          x: x + drift,
          y: base + (front ? 44 : 4) + 160 * (1 - shown),
          size: front ? 270 : 240,
        })
      }
      brush.globalAlpha = 1
      drawPair(time)
      drawShower(brush, time, petal, { count: 18, size: [12, 24], fall: 90, opacity: shown, turns: true })

      /** They swing in from both sides and meet above the highest tower. */
      function drawPair(now: number): void {
        const near = spring(now - 1.8) * through(now, [6.7, 1], [7.4, 0])
        if (near <= 0) return
        // The portraits stand 426 from the middle when near is 0, 261 at a half and 96 when it is
        // 1.
        const apart = 96 + 330 * (1 - near)
        const y = 390 + Math.sin(now * 2.2) * 8
        drawMedal(brush, [sender, medal as ImageBitmap], { x: -apart, y, size: 168 })
        drawMedal(brush, [receiver, medal as ImageBitmap], { x: apart, y, size: 168 })
        // The heart comes 0.7 seconds after the portraits set out, and shrinks with near when they
        // part.
        const beat = spring(now - 2.5) * (1 + 0.12 * Math.sin(now * 7))
        if (beat > 0) put(brush, heart, { x: 0, y: y + 6, size: 74 * beat * near })
      }
    },
  }
}
