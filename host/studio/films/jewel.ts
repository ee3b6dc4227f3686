import { type Brush, clear, drawn } from '../canvas'
import { dot, paths, put, shape, star } from '../sprites'
import { cover, drawBurst, drawMedal, drawNight, drawShower, type MakeFilm, spring, through } from './film'

interface Setting {
  night: string
  light: string
  /** What rains. */
  rain: 'star' | 'heart' | 'petal'
  /** Up and down, as on a carousel; 0 for what stands still. */
  bob: number
  /** It comes down to the head of the one who gets it. */
  worn?: boolean
}

const middle = { x: 0, y: 430 }
/** How high the portraits are, and how far from the middle. */
const people = 800
const apart = 116

/** Rays of light that go round behind it. */
function drawRays(colour: string): ImageBitmap {
  return drawn(400, 400, brush => {
    const light = brush.createRadialGradient(200, 200, 20, 200, 200, 200)
    light.addColorStop(0, clear(colour, 0.75))
    light.addColorStop(1, clear(colour, 0))
    brush.fillStyle = light
    for (let ray = 0; ray < 14; ray++) {
      const turn = (ray / 14) * Math.PI * 2
      brush.beginPath()
      brush.moveTo(200, 200)
      brush.arc(200, 200, 200, turn, turn + 0.22)
      brush.fill()
    }
  })
}

/** One precious thing in its light, between the one who gives it and the one who gets it. */
export const jewel =
  (name: string, { night, light, rain, bob, worn }: Setting): MakeFilm =>
  async ({ picture, sender, receiver }) => {
    const [thing, medal] = (await Promise.all([name, 'medal'].map(one => picture(`effects/${one}`)))) as [
      ImageBitmap,
      ImageBitmap,
    ]
    const [dark, rays, spark, flash] = [drawNight(night), drawRays(light), star(light), dot('#ffffff', 0.2)]
    const drop = rain === 'star' ? spark : shape(paths[rain], light)

    function drawPeople(brush: Brush, time: number): void {
      const met = spring(time - 1.9) * through(time, [6, 1], [6.6, 0])
      if (met <= 0) return
      const x = apart + 300 * (1 - met)
      drawMedal(brush, [sender, medal], { x: -x, y: people, size: 176 })
      // Whoever gets a crown wears no other.
      if (worn) put(brush, receiver, { x, y: people + 8, size: 150 })
      else drawMedal(brush, [receiver, medal], { x, y: people, size: 176 })
    }

    return {
      length: 6.8,
      draw(brush, time) {
        const shown = through(time, [0, 0], [0.6, 1], [6, 1], [6.8, 0])
        cover(brush, dark, shown)
        drawShower(brush, time, drop, {
          count: 32,
          size: [14, 34],
          fall: 110,
          opacity: shown,
          turns: rain !== 'star',
        })
        const there = spring(time - 0.5) * through(time, [5.9, 1], [6.6, 0])
        // What is worn comes to rest on a head.
        const down = worn ? through(time, [3.2, 0], [4.3, 1]) : 0
        const at = { x: middle.x + apart * down, y: middle.y + (people - 92 - middle.y) * down }
        brush.globalAlpha = Math.min(1, there) * shown
        put(brush, rays, { ...at, size: 760, turn: time * 0.4 })
        brush.globalAlpha = 1
        drawPeople(brush, time)
        if (there > 0)
          put(brush, thing, {
            x: at.x,
            y: at.y + bob * Math.sin(time * 3.4),
            size: 400 * there * (1 - 0.64 * down),
            turn: bob ? 0 : 0.06 * Math.sin(time * 2.2) * (1 - down),
          })
        const lights = { life: 1.6, count: 56, reach: 380, size: 42, flash }
        drawBurst(brush, time, spark, { ...lights, ...middle, at: 0.9 })
        drawBurst(brush, time, spark, {
          ...lights,
          ...(worn ? { x: apart, y: people - 80 } : middle),
          at: 4.2,
        })
      },
    }
  }
