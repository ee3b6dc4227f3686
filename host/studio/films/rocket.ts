/*
 * Loads a ship, a cloud and the passing gifts, prepares its sprites once, and returns a film whose
 * frames follow from the time alone. Each frame is painted from back to front: night, stars,
 * gifts, ship, smoke and two bursts. These parts are tied by a few shared times and one vanishing
 * point, so changing such a constant shifts several of them together.
 */
import { type Brush, clear, down, drawn } from '../canvas'
import { dot, put, star } from '../sprites'
import { cover, drawBurst, drawNight, type MakeFilm, through } from './film'
import { drawStars, putInSpace } from './space'

const start = 1.5
/**
 * The ship shrinks from 0.5 seconds before this to 0.5 after, 4.9 to 5.9, and the first burst
 * starts at 5.8, just before the ship goes.
 */
const away = 5.4
const aim = { x: 0, y: 400 }
const passing = ['ringed-planet', 'glowing-star', 'gem-stone', 'red-heart', 'crown']

/** A rocket leaves in a cloud of smoke, flies between stars, and bursts into light far away. */
export const rocket: MakeFilm = async ({ picture }) => {
  const [ship, cloud] = (await Promise.all(['rocket', 'cloud'].map(name => picture(`effects/${name}`)))) as [
    ImageBitmap,
    ImageBitmap,
  ]
  const things = await Promise.all(passing.map(name => picture(`gifts/${name}`)))
  const night = drawNight('#070b33')
  const [white, gold, pink, fire] = [
    dot('#ffffff', 0.2),
    star('#ffe08a'),
    star('#ff9ad0'),
    dot('#ff9a2e', 0.35),
  ]
  // The control points lie outside the bitmap, but the curves do not: the left edge reaches about
  // x 4 and the right one about 76 of 80.
  const flame = drawn(80, 260, brush => {
    brush.fillStyle = down(
      brush,
      0,
      260,
      [0, '#fffbe0'],
      [0.25, '#ffd35c'],
      [0.6, clear('#ff6a2e', 0.8)],
      [1, clear('#ff2e5c', 0)],
    )
    brush.beginPath()
    brush.moveTo(14, 0)
    brush.quadraticCurveTo(-14, 110, 40, 260)
    brush.quadraticCurveTo(94, 110, 66, 0)
    brush.fill()
  })

  function drawShip(brush: Brush, time: number): void {
    const power = through(time, [0.7, 0], [1.3, 1])
    const shake = power * (time < start + 1 ? 5 : 1.6)
    const far = through(time, [away - 0.5, 1], [away + 0.5, 0.02])
    const x = shake * Math.sin(time * 71) + through(time, [start + 0.8, 0], [3.4, -70], [4.6, 60], [away, 0])
    const y = through(time, [start, 850], [start + 1.4, 560], [away - 0.5, 600], [away + 0.5, aim.y])
    brush.save()
    brush.translate(x, y)
    brush.rotate(through(time, [start + 0.8, 0], [2.9, -0.16], [4, 0.16], [away - 0.4, 0]))
    brush.scale(far, far)
    // At full power the flame flickers between 140 and 260 long; without power it has no height
    // and is not seen.
    const long = (200 + 60 * Math.sin(time * 43)) * power
    brush.globalAlpha = power
    put(brush, fire, { x: 0, y: 190, size: 330 })
    brush.drawImage(flame, -42, 168, 84, long)
    // The ship must be solid even before ignition, while the power is still 0.
    brush.globalAlpha = 1
    brush.drawImage(ship, -118, -210, 236, 421)
    brush.restore()
  }

  function drawSmoke(brush: Brush, time: number): void {
    for (let puff = 0; puff < 22; puff++) {
      // Puffs 0 and 11 share a delay but go to opposite sides. The last pair starts at 1.4 and is
      // gone at 4.0. Skipping ages below 0 also keeps the fractional powers from giving NaN.
      const age = (time - 0.7 - (puff % 11) * 0.07) / 2.6
      if (age <= 0 || age >= 1) continue
      const side = puff % 2 ? 1 : -1
      brush.globalAlpha = Math.min(1, (1 - age) * 1.6) * 0.92
      put(brush, cloud, {
        x: side * (30 + ((puff * 17) % 90) + 300 * age ** 0.6 * ((puff % 11) / 10)),
        y: 1090 - ((puff * 37) % 110) + 60 * age,
        size: 120 + 200 * age ** 0.5,
      })
    }
    brush.globalAlpha = 1
  }

  return {
    length: 7.6,
    draw(brush, time) {
      const shown = through(time, [0, 0], [0.6, 1], [6.8, 1], [7.6, 0])
      cover(brush, night, shown)
      const way = through(time, [start, 0], [start + 1.6, 1700], [away, 7000], [7.6, 7900])
      drawStars(brush, white, { count: 130, way, size: 14, opacity: shown }, aim)
      for (const [number, thing] of things.entries()) {
        // Gift 0 starts at 2.3, passes z 0 about 1.16 seconds later and is dropped beyond z -700,
        // where it is 4.5 times its size.
        const z = 2200 - (time - 2.3 - number * 0.5) * 1900
        if (z > 2200 || z < -700) continue
        const side = number % 2 ? 1 : -1
        brush.globalAlpha = Math.min(1, (2200 - z) / 500)
        putInSpace(
          brush,
          thing,
          { x: side * 330, y: -160 + number * 110, z, size: 190, turn: time * side },
          aim,
        )
      }
      brush.globalAlpha = 1
      if (time < away + 0.5) drawShip(brush, time)
      drawSmoke(brush, time)
      drawBurst(brush, time, gold, {
        at: away + 0.4,
        life: 1.8,
        ...aim,
        count: 70,
        reach: 560,
        size: 54,
        fall: 90,
        flash: white,
      })
      drawBurst(brush, time, pink, {
        at: away + 0.55,
        life: 1.6,
        ...aim,
        count: 50,
        reach: 380,
        size: 46,
        fall: 60,
      })
    },
  }
}
