/*
 * Builds films in which one picture comes out of the distance, lingers and leaves by its own exit.
 * Two motions are kept apart: way moves the lights or clouds past the viewer, while the depth, x
 * and y of the thing follow their own points in time. Scenery and thing both get their scale from
 * near, so they share one perspective.
 */
import type { Brush } from '../canvas'
import { dot, put, star } from '../sprites'
import { cover, drawBurst, drawNight, type MakeFilm, through } from './film'
import { near } from './space'

/**
 * These settings are all that differs between journeys besides the picture's name; the timing is
 * the same for them all.
 */
interface Route {
  night: string
  light: string
  /** How its drawing must be turned to be level. */
  turn?: number
  /** Pitches and rolls, as on waves and in the wind. */
  sway: number
  /** Clouds pass by, and not the lights of a road. */
  flies?: boolean
  /** Where it goes at last. */
  exit: [x: number, y: number]
}

/** Where everything comes from. */
const horizon = { x: 0, y: 430 }
const far = 3000

/** Two rows of lights on each side. */
function drawRoad(brush: Brush, light: ImageBitmap, way: number, opacity: number): void {
  for (let row = 15; row >= 0; row--) {
    // Rows are 187.5 apart. When way has moved them by that much, the remainder falls back to 0
    // and each row stands where the one before it stood, so 16 rows make an endless road.
    const z = (row * far) / 16 + far / 16 - (way % (far / 16)) - 760
    const scale = near(z)
    // The farthest place, z = 2240, gives exactly 0, and from 1340 inwards a lamp has its full
    // light. New rows therefore fade in.
    brush.globalAlpha = opacity * Math.min(1, (far - 760 - z) / 900)
    for (const x of [-560, -270, 270, 560])
      put(brush, light, { x: horizon.x + x * scale, y: horizon.y + 330 * scale, size: 84 * scale })
  }
  brush.globalAlpha = 1
}

/**
 * Nine clouds go round through depths from 2300 to -700, a ninth of the way apart.
 */
function drawClouds(brush: Brush, cloud: ImageBitmap, way: number, opacity: number): void {
  const count = 9
  const places = Array.from({ length: count }, (_, one) => ({
    one,
    z: far - ((way + (one * far) / count) % far) - 700,
  }))
  // Far ones first, so that nearer clouds cover them. The order changes whenever a cloud starts
  // again from afar.
  for (const { one, z } of places.sort((a, b) => b.z - a.z)) {
    const scale = near(z)
    // Opacity is 0 at both ends, which hides the jump from the viewer back to the distance. At z =
    // -570 a cloud is half gone.
    brush.globalAlpha = opacity * Math.min(1, (far - 700 - z) / 900, (z + 700) / 260)
    const side = one % 2 ? 1 : -1
    // Taken from the number alone, so a cloud keeps its lane from frame to frame. Cloud 3 gets x =
    // 330 + 171 = 501 and y = 13 - 240 = -227.
    const [x, y] = [side * (330 + ((one * 137) % 240)), ((one * 211) % 620) - 240]
    put(brush, cloud, { x: horizon.x + x * scale, y: horizon.y + y * scale, size: 360 * scale })
  }
  brush.globalAlpha = 1
}

/** Something that drives, sails or flies comes out of the distance, stays for a while, and is gone. */
export const journey =
  (name: string, { night, light, turn = 0, sway, flies, exit }: Route): MakeFilm =>
  async ({ picture }) => {
    const [thing, cloud] = (await Promise.all([name, 'cloud'].map(one => picture(`effects/${one}`)))) as [
      ImageBitmap,
      ImageBitmap,
    ]
    const dark = drawNight(night)
    const [lamp, spark, glow] = [dot(light, 0.25), star(light), dot(light, 0.1)]
    return {
      length: 6.6,
      draw(brush, time) {
        const shown = through(time, [0, 0], [0.6, 1], [5.9, 1], [6.6, 0])
        cover(brush, dark, shown)
        const way = through(time, [0, 0], [2, 3600], [4.6, 6400], [6.6, 12_000])
        if (flies) drawClouds(brush, cloud, way, shown)
        brush.globalCompositeOperation = 'lighter'
        if (!flies) drawRoad(brush, lamp, way, shown)
        // Arrives from 9000 at 2.1, creeps nearer, then comes past the viewer as it leaves by the
        // exit, which x and y reach at the same 5.9.
        const scale = near(through(time, [0.3, 9000], [2.1, 0], [4.7, -60], [5.9, -480]))
        const x = through(time, [0.3, 90], [2.1, 0], [3.2, 40], [4.5, -24], [5.9, exit[0]])
        const y =
          horizon.y + 190 * scale + sway * Math.sin(time * 2.6) + through(time, [4.5, 0], [5.9, exit[1]])
        brush.globalAlpha = Math.min(1, scale) * 0.6 * shown
        put(brush, glow, { x, y, size: 760 * scale })
        brush.globalAlpha = 1
        // Lamps and glow add their light; the thing itself must cover what is behind it.
        brush.globalCompositeOperation = 'source-over'
        put(brush, thing, { x, y, size: 430 * scale, turn: turn + 0.006 * sway * Math.sin(time * 2.1) })
        drawBurst(brush, time, spark, {
          at: 2,
          life: 1.5,
          x: 0,
          y: 600,
          count: 60,
          reach: 420,
          size: 42,
          flash: glow,
        })
      },
    }
  }
