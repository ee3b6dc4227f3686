/*
 * Shows a striped globe that comes from afar, turns within rings of glowing grains and circling
 * gifts, and at last swells past the viewer. Bands, shading, halo and ring are prepared once. In
 * each frame the orbits are drawn in two passes with the globe between them, which is what makes
 * things pass behind it and in front. Everything round the planet is drawn about 0, 0, after draw
 * has moved and scaled the brush.
 */
import { type Brush, clear, dice, down, drawn, round } from '../canvas'
import { dot, star } from '../sprites'
import { cover, drawBurst, drawNight, type MakeFilm, spring, through } from './film'
import { drawStars, putInSpace } from './space'

const middle = { x: 0, y: 520 }
const radius = 122

/** Bands of clouds, twice as wide as they are seen, and the same at both ends. */
function drawBands(): ImageBitmap {
  return drawn(radius * 4, radius * 2, brush => {
    brush.fillStyle = down(
      brush,
      0,
      radius * 2,
      [0, '#ffd9a0'],
      [0.3, '#ff9a5c'],
      [0.55, '#ff6f8f'],
      [1, '#8a4dff'],
    )
    brush.fillRect(0, 0, radius * 4, radius * 2)
    const roll = dice(5)
    for (let band = 0; band < 26; band++) {
      const [x, y, wide, high] = [
        roll() * radius * 4,
        roll() * radius * 2,
        60 + roll() * 150,
        5 + roll() * 15,
      ]
      brush.fillStyle = roll() < 0.5 ? '#ffffff50' : '#a8216a40'
      // A band that runs over the right edge must come in again at the left. The picture is 488
      // wide: a band from 450 to 550 gets a copy from -38 to 62, so the ends meet without a seam.
      for (const copy of [x, x - radius * 4]) {
        brush.beginPath()
        brush.roundRect(copy, y, wide, high, high / 2)
        brush.fill()
      }
    }
  })
}

/** Light from the upper left, and night on the other side. */
const drawShade = () =>
  drawn(radius * 2, radius * 2, brush => {
    brush.fillStyle = round(
      brush,
      radius * 0.62,
      radius * 0.55,
      radius * 1.55,
      [0, '#ffffff90'],
      [0.3, '#ffffff00'],
      [0.6, '#2a0a5000'],
      [1, '#1a0640e0'],
    )
    brush.fillRect(0, 0, radius * 2, radius * 2)
  })

const gifts = ['rose', 'crown', 'gem-stone', 'glowing-star', 'two-hearts', 'teddy-bear']

/** A planet with rings of light, round which gifts go like moons. */
export const planet: MakeFilm = async ({ picture }) => {
  const moons = await Promise.all(gifts.map(name => picture(`gifts/${name}`)))
  const night = drawNight('#0d0630')
  const [bands, shade] = [drawBands(), drawShade()]
  const [spark, white] = [star('#ffe2a8'), dot('#ffffff', 0.2)]
  const dust = ['#ffd35c', '#ff9ad0', '#bfa5ff'].map(colour => dot(colour, 0.35))
  const halo = drawn(256, 256, brush => {
    // The inner 40% is even in colour. Drawn at 1.7 times the planet's radius, that part ends at
    // 0.68 of it, so the globe covers it and only the fading rim shows.
    brush.fillStyle = round(brush, 128, 128, 128, [0.4, clear('#ffb08a', 0.85)], [1, clear('#ff5c9e', 0)])
    brush.fillRect(0, 0, 256, 256)
  })
  const roll = dice(9)
  // Distance, start and size are settled here once; the frames only move each grain along its
  // circle.
  const ring = Array.from({ length: 330 }, (_, grain) => ({
    far: radius * (1.4 + 0.6 * roll()),
    start: roll() * 6.28,
    size: 7 + roll() * 13,
    picture: dust[grain % dust.length] as ImageBitmap,
  }))

  // Slides the flat picture of the bands through a round window, which looks like a turning ball.
  function drawGlobe(brush: Brush, time: number): void {
    brush.save()
    brush.rotate(-0.4)
    brush.beginPath()
    brush.arc(0, 0, radius, 0, 6.2832)
    brush.clip()
    // Two pictures side by side fill the window of -122 to 122 at any shift. At 100 the first
    // begins at -22 and the second ends there.
    const shift = (time * 46) % (radius * 4)
    brush.drawImage(bands, shift - radius, -radius)
    brush.drawImage(bands, shift - radius * 5, -radius)
    // Takes back the tilt of the bands, so that the light keeps coming from the upper left.
    brush.rotate(0.4)
    brush.drawImage(shade, -radius, -radius)
    // Also ends the clipping; without this the near half of the rings would be cut off at the
    // globe's edge.
    brush.restore()
  }

  /** The far half of what goes round the planet, or the near one. */
  function drawOrbits(brush: Brush, time: number, isNear: boolean): void {
    // A circle seen at a slant: its height is pressed to 0.3. What is lower on the screen has a
    // negative z and counts as near.
    const at = (far: number, angle: number) => ({
      x: far * Math.cos(angle),
      y: far * Math.sin(angle) * 0.3,
      z: -far * Math.sin(angle),
    })
    brush.save()
    brush.rotate(-0.4)
    brush.globalCompositeOperation = 'lighter'
    for (const { far, start, size, picture: grain } of ring) {
      // Speed along the circle is 230 for each grain, so inner ones get round sooner: at 172 from
      // the middle 1.34 radians a second, at 230 just 1.
      const place = at(far, start + time * (230 / far))
      // The comparison with 0 is made first, then held against isNear. So each grain is drawn in
      // just one of the two passes, and one at exactly 0 counts as far.
      if (place.z < 0 === isNear) putInSpace(brush, grain, { ...place, size }, { x: 0, y: 0 })
    }
    brush.globalCompositeOperation = 'source-over'
    for (const [number, moon] of moons.entries()) {
      // The six gifts share one circle and speed, 60 degrees apart, so they never catch up with
      // each other.
      const place = at(radius * 1.75, time * 0.9 + (number * 6.2832) / moons.length)
      // They pop up one after another, the first after 2.2 seconds and the sixth after 3.3.
      const size = 92 * spring(time - 2.2 - number * 0.22)
      if (place.z < 0 === isNear && size > 0)
        putInSpace(brush, moon, { ...place, size, turn: 0.4 }, { x: 0, y: 0 })
    }
    brush.restore()
  }

  return {
    length: 8.4,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.6, 1], [7.6, 1], [8.4, 0])
      cover(brush, night, shown)
      const way = through(time, [0, 0], [2, 3400], [6.8, 4300], [8.4, 8000])
      drawStars(brush, white, { count: 110, way, size: 13, opacity: shown }, middle)
      // From afar, and at last past the viewer.
      const size = through(time, [0.2, 0.02], [2.1, 1.12], [6.9, 1.2], [8, 5])
      brush.save()
      brush.translate(middle.x, middle.y)
      brush.scale(size, size)
      // The planet has faded out by 7.7, while it still grows towards five times its size at 8.
      const there = through(time, [0.2, 0], [0.6, 1], [7, 1], [7.7, 0])
      if (there > 0.01) {
        brush.globalAlpha = there * 0.9
        brush.drawImage(halo, -radius * 1.7, -radius * 1.7, radius * 3.4, radius * 3.4)
        brush.globalAlpha = there
        // This order matters: far half, globe, near half.
        drawOrbits(brush, time, false)
        drawGlobe(brush, time)
        drawOrbits(brush, time, true)
      }
      brush.restore()
      // The bursts below are placed in the picture, not about the planet, so they come after
      // restore.
      brush.globalAlpha = 1
      drawBurst(brush, time, spark, {
        at: 2,
        life: 1.6,
        ...middle,
        count: 60,
        reach: 520,
        size: 34,
        flash: white,
      })
      // Goes off as the planet begins to fade, and ends at 8.3, just before the film does.
      drawBurst(brush, time, spark, {
        at: 7.1,
        life: 1.2,
        ...middle,
        count: 60,
        reach: 640,
        size: 40,
        flash: white,
      })
    },
  }
}
