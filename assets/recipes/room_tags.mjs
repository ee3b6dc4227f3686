// Marks on the covers of live rooms, as the platform sends them.
import { badge } from '../kit/parts.mjs'
import { icon, linear, path, rect, svg, text } from '../kit/svg.mjs'
import { writeSvga } from '../kit/svga.mjs'
import { drawPieces, track } from './animations.mjs'

/** A ribbon in the cover's corner; the client writes the text on it. */
function corner() {
  // The top, left and bottom edges are straight and only the right end is curved, so the ribbon
  // sits flush in a left-hand corner.
  const ground = linear(0, '#FF5382', '#A765FF')
  return {
    w: 64,
    h: 23,
    body: svg(
      64,
      23,
      `<defs>${ground.def}</defs>${path('M0 0H64C58 2 57 6 55 12C53 20 49 23 42 23H0Z', { fill: ground.fill, 'fill-opacity': 0.92 })}`,
    ),
  }
}

function play(name, label, colors) {
  // Only the badge's markup is kept. It is moved by (35.5 - 31) / 2 = 2.25 to centre it, and the
  // white label, starting at y 27, covers its last 4 points.
  const { body } = badge(name, 31, colors, 19)
  return {
    w: 35.5,
    h: 43,
    body: svg(
      35.5,
      43,
      `<g transform="translate(2.25)">${body}</g>${rect(3.5, 27, 28.5, 14, 7, { fill: '#fff' })}${text(17.75, 37.4, 9.5, label, { fill: colors[1] })}`,
    ),
  }
}

function weekStar() {
  const ground = linear(0, '#FFB52E', '#FF7A45')
  return {
    w: 48,
    h: 20,
    body: svg(
      48,
      20,
      `<defs>${ground.def}</defs>${rect(0, 0, 48, 20, 10, { fill: ground.fill })}${icon('star-fill', { x: 4.5, y: 4, size: 12, color: '#fff' })}${text(30.5, 13.9, 11, '周星', { fill: '#fff' })}`,
    ),
  }
}

/** Bars that dance to the room's sound. */
async function hot({ browser }) {
  const bar = { w: 3, h: 15, body: svg(3, 15, rect(0, 0, 3, 15, 1.5, { fill: '#fff' })) }
  // The star has size 0, leaving just the disc. The pieces must be drawn before any track, since
  // the layers refer to them by these names.
  const drawn = await drawPieces(browser, { ground: badge('star-fill', 23, ['#FF7F9C', '#F5315C'], 0), bar })
  const frames = 30
  // beats should be whole: the sine then returns to its start as t advances by 1, and the loop has
  // no jump.
  const dance = (x, shift, beats) =>
    track(drawn.bar, frames, t => {
      // Stays between 0.34 and 0.86.
      const scaleY = 0.6 + 0.26 * Math.sin((t * beats + shift) * 2 * Math.PI)
      // y is the bar's middle, so it moves as the bar stretches and the foot stays at 17: at 0.86
      // the middle is 10.55 and half the height 6.45.
      return { x, y: 17 - 7.5 * scaleY, scaleY, scaleX: 1 }
    })
  const layers = [
    track(drawn.ground, frames, () => ({ x: 11.5, y: 11.5 })),
    dance(7, 0, 1),
    dance(11.5, 0.35, 2),
    dance(16, 0.6, 1),
  ]
  // Thirty frames at 24 a second last 1.25 seconds.
  return writeSvga({ width: 69, height: 69, fps: 24, layers })
}

export const pictures = {
  'host/tags/corner.png': corner,
  'host/tags/song.png': () => play('music-2-fill', '点歌', ['#8F7BFF', '#6A4DFF']),
  'host/tags/chat.png': () => play('chat-3-fill', '聊天', ['#4FD6C0', '#17A88F']),
  'host/tags/pk.png': () => play('sword-fill', 'PK', ['#FF7A59', '#F0354B']),
  'host/tags/week_star.png': weekStar,
}
/**
 * Kept apart from pictures because hot() needs a browser and resolves to a finished animation, not
 * to a size and a body.
 */
export const files = { 'host/tags/hot.svga': hot }
