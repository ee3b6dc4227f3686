// What moves: the tab bar, the refresh header and the loading mark of a video.
import { ellipse, fill, gradient, layer, movie, moving, star as starShape, stroke } from '../kit/lottie.mjs'
import { render } from '../kit/render.mjs'
import { circle, icon, linear, path, sparkle, svg } from '../kit/svg.mjs'
import { through, writeSvga } from '../kit/svga.mjs'

const FPS = 30
/**
 * Pixels per point. It has to agree with the scale at which the renderer draws, because the sizes
 * and positions below are multiplied by it and not read from the finished image.
 */
const SCALE = 3

/** Draws the named pieces and gives back PNG bytes with their size in pixels. */
export async function drawPieces(browser, pieces) {
  // The rendered images are looked up by the piece object itself, so the renderer must get these
  // very objects and not copies.
  const list = Object.values(pieces)
  const images = await render(browser, list)
  const drawn = {}
  for (const [name, piece] of Object.entries(pieces)) {
    const picture = await images.get(piece).png({ palette: true, quality: 95, effort: 10 }).toBuffer()
    drawn[name] = { picture, width: Math.round(piece.w * SCALE), height: Math.round(piece.h * SCALE) }
  }
  return drawn
}

/** `play(t)` gives a frame in points for each time from 0 to 1. */
export const track = (piece, frames, play) => ({
  ...piece,
  frames: Array.from({ length: frames }, (_, i) => {
    // Dividing by frames - 1 makes the first frame t = 0 and the last exactly t = 1, which needs
    // at least two frames. Only x and y are lengths; scale, alpha and turn have no unit and pass
    // through unchanged.
    const { x, y, ...rest } = play(i / (frames - 1))
    return { ...rest, x: x * SCALE, y: y * SCALE }
  }),
})

/**
 * A function and not a constant, so that each piece gets a gradient with an id of its own.
 */
const glow = () => linear(60, '#FF8AA8', '#F5315C')
const solid = (size, body) => {
  const ground = glow()
  return { w: size, h: size, body: svg(size, size, `<defs>${ground.def}</defs>${body(ground.fill)}`) }
}
/** The solid sister of a tab's line icon; the gradient takes the place of its colour. */
const solidIcon = (name, size) => {
  // The gradient is moved to user space, here the 24-unit grid of the icon, so that separate paths
  // share one sweep from (4, 2) to (20, 23) instead of each starting its own. The ends written by
  // linear are fractions of a box and would be far too small there, so they are replaced. Both
  // edits match the exact text and attribute order that linear writes.
  const ground = glow()
  const drawn = icon(`${name}-fill`, { size }).replaceAll('currentColor', ground.fill)
  return {
    w: size,
    h: size,
    body: svg(
      size,
      size,
      `<defs>${ground.def.replace('<linearGradient', '<linearGradient gradientUnits="userSpaceOnUse"').replace(/x1="[^"]*" y1="[^"]*" x2="[^"]*" y2="[^"]*"/, 'x1="4" y1="2" x2="20" y2="23"')}</defs>${drawn}`,
    ),
  }
}
const spark = color => ({ w: 10, h: 10, body: svg(10, 10, sparkle(5, 5, 5, { fill: color })) })
const dot = color => ({ w: 6, h: 6, body: svg(6, 6, circle(3, 3, 3, { fill: color })) })

// The box is 65 points; the icon rests a little below its middle, over the place of the still one.
const [CX, CY, SIZE] = [32.5, 38, 34]
/**
 * At 30 frames a second this is 0.8 seconds, and one frame is a step of 1/23 in t.
 */
const FRAMES = 24

/** Small lights that fly apart behind the icon. */
const burst = pieces =>
  [
    [-150, 25, 'gold'],
    [-110, 29, 'pink'],
    [-68, 28, 'violet'],
    [-28, 26, 'gold'],
    [188, 22, 'violet'],
    [-8, 23, 'pink'],
  ].map(([angle, reach, color], i) =>
    track(pieces[i % 2 ? `dot-${color}` : color], FRAMES, t => {
      // Distance from the icon's centre: it stays at 8 until t = 0.16, then grows to the light's
      // reach at 0.62 and holds there.
      const far = through(
        [
          [0.16, 8],
          [0.62, reach],
        ],
        t,
      )
      // Y grows downwards, so negative angles point up. The first light, at -150 degrees with
      // reach 25, ends near x = 32.5 - 21.7 = 10.8 and y = 38 - 12.5 = 25.5.
      const a = (angle * Math.PI) / 180
      return {
        x: CX + Math.cos(a) * far,
        y: CY + Math.sin(a) * far,
        scale: through(
          [
            [0.16, 0.3],
            [0.4, 1],
            [0.78, 0.4],
          ],
          t,
        ),
        alpha: through(
          [
            [0.14, 0],
            [0.24, 1],
            [0.52, 1],
            [0.8, 0],
          ],
          t,
        ),
        turn: t * 90,
      }
    }),
  )

/**
 * Squeeze, swell and settle. It begins and ends at 1, so the icon has its normal size at both ends
 * of the movement.
 */
const pop = t =>
  through(
    [
      [0, 1],
      [0.14, 0.78],
      [0.36, 1.16],
      [0.54, 0.95],
      [0.72, 1.03],
      [0.9, 1],
    ],
    t,
  )

/**
 * Each name in moves must also be a name in pieces, since it is used to find the drawn picture.
 * The lights are merged in last, so a piece that took one of their names would be replaced by the
 * light.
 */
async function tab(browser, pieces, moves) {
  const lights = {
    gold: spark('#FFC83D'),
    pink: spark('#FF8FB8'),
    violet: spark('#A98BFF'),
    'dot-gold': dot('#FFC83D'),
    'dot-pink': dot('#FF8FB8'),
    'dot-violet': dot('#A98BFF'),
  }
  const drawn = await drawPieces(browser, { ...pieces, ...lights })
  // Layers are painted in this order, so the burst lies behind the icon, and the moves are painted
  // in the order of their keys. writeSvga takes the length of the film from the first layer, which
  // is why all tracks use FRAMES.
  const layers = [
    ...burst(drawn),
    ...Object.entries(moves).map(([name, play]) => track(drawn[name], FRAMES, play)),
  ]
  return writeSvga({ width: 65 * SCALE, height: 65 * SCALE, fps: FPS, layers })
}

const living = ({ browser }) =>
  tab(
    browser,
    { icon: solidIcon('live', SIZE) },
    {
      // The lowest point and the squeeze of pop meet at 0.14, the top of the leap, its swell and
      // the tilt to -7 at 0.36. Change these times together, or the jump comes apart.
      icon: t => ({
        x: CX,
        y:
          CY +
          through(
            [
              [0.14, 2],
              [0.36, -3],
              [0.6, 0],
            ],
            t,
          ),
        scale: pop(t),
        turn: through(
          [
            [0.2, 0],
            [0.36, -7],
            [0.52, 6],
            [0.68, -3],
            [0.82, 0],
          ],
          t,
        ),
      }),
    },
  )

const discovery = ({ browser }) =>
  tab(
    browser,
    { icon: solidIcon('planet', SIZE) },
    {
      // The planet winds up 24 degrees, spins back past a full turn to -372 and settles at -360.
      // That looks the same as 0, so it ends upright as it began.
      icon: t => ({
        x: CX,
        y: CY,
        scale: pop(t),
        turn: through(
          [
            [0, 0],
            [0.14, 24],
            [0.62, -372],
            [0.86, -360],
          ],
          t,
        ),
      }),
    },
  )

const messages = ({ browser }) =>
  tab(
    browser,
    { icon: solidIcon('message-3', SIZE) },
    {
      // Width and height are scaled apart but share their key times, so the bubble squashes as it
      // stretches. At 0.14 it is 0.78 wide and 0.68 high; at 0.36 it is 1.16 wide and 1.2 high.
      icon: t => ({
        x: CX,
        y:
          CY +
          through(
            [
              [0.14, 2],
              [0.36, -4],
              [0.58, 0],
            ],
            t,
          ),
        scaleX: pop(t),
        scaleY: through(
          [
            [0, 1],
            [0.14, 0.68],
            [0.36, 1.2],
            [0.54, 0.92],
            [0.72, 1.04],
            [0.9, 1],
          ],
          t,
        ),
        turn: through(
          [
            [0.3, 0],
            [0.42, 11],
            [0.56, -9],
            [0.7, 5],
            [0.84, 0],
          ],
          t,
        ),
      }),
    },
  )

// A head that hops off its shoulders.
const mine = ({ browser }) =>
  tab(
    browser,
    {
      body: solid(
        SIZE,
        color =>
          `<g transform="scale(${SIZE / 24})">${path('M12 13C7.8 13 3 14.9 3 18C3 20.6 6.4 22 12 22S21 20.6 21 18C21 14.9 16.2 13 12 13Z', { fill: color })}</g>`,
      ),
      head: solid(
        SIZE,
        color =>
          `<g transform="scale(${SIZE / 24})">${circle(12, 7, 5, { fill: color })}${path('M9.9 7.7Q12 9.9 14.1 7.7', { stroke: '#fff', 'stroke-width': 1.1, 'stroke-linecap': 'round' })}</g>`,
      ),
    },
    {
      // Body and head are drawn in boxes of the same size around the same centre, so they fit
      // together whenever both offsets are 0 and both scales are 1.
      body: t => ({
        x: CX,
        y:
          CY +
          through(
            [
              [0, 0],
              [0.14, 1.5],
              [0.34, 0],
            ],
            t,
          ),
        scaleX: through(
          [
            [0, 1],
            [0.14, 1.12],
            [0.36, 0.94],
            [0.56, 1.06],
            [0.74, 1],
          ],
          t,
        ),
        scaleY: through(
          [
            [0, 1],
            [0.14, 0.9],
            [0.36, 1.05],
            [0.56, 0.95],
            [0.74, 1],
          ],
          t,
        ),
      }),
      // The head turns about the centre of its whole picture, not about its own. It sits 5 of 24
      // units above that centre, about 7 points, so a turn of 12 degrees also carries it some 1.5
      // points to the right.
      head: t => ({
        x: CX,
        y:
          CY +
          through(
            [
              [0, 0],
              [0.14, 3],
              [0.38, -9],
              [0.58, 1.5],
              [0.74, 0],
            ],
            t,
          ),
        turn: through(
          [
            [0.2, 0],
            [0.4, 12],
            [0.6, -5],
            [0.8, 0],
          ],
          t,
        ),
      }),
    },
  )

/** A star falls on still water, again and again. As wide as a phone, so that it fills the header. */
function refresh() {
  const frames = 72
  // The middle of the 375-point width, and the height at which the drops start and land.
  const [cx, water] = [187.5, 53]
  // An easing stands on the key where its motion begins: fall on the highest point, rise on the
  // key that leaves the water.
  const fall = [0.55, 0, 0.85, 0.6]
  const rise = [0.15, 0.4, 0.45, 1]
  const ripple = (delay, width, color) => {
    // A ripple lasts 40 frames but is cut off at the end of the film. The two below start at 24
    // and 32 and end at 64 and 72, so the second uses the last frame.
    const end = delay + 40
    return layer(`ripple ${delay}`, frames, [ellipse(width, width * 0.2), stroke(color, 2)], {
      place: [cx, water + 2],
      scale: moving(
        [0, [12, 12]],
        [delay, [12, 12], [0.1, 0.6, 0.4, 1]],
        [Math.min(end, frames), [100, 100]],
      ),
      opacity: moving([0, 0], [delay, 0], [delay + 3, 100], [Math.min(end, frames), 0]),
    })
  }
  // A drop leaves near the middle, peaks after 13 frames and lands after 27. For x = -17 and
  // height 15 it goes from 182.4 through 174.75 at y = 38 to 170.5, and it fades out over the last
  // 5 frames.
  const drop = (x, color, height, delay) =>
    layer(`drop ${x}`, frames, [ellipse(4.4, 4.4), fill(color)], {
      place: moving(
        [0, [cx + x * 0.3, water]],
        [delay, [cx + x * 0.3, water], rise],
        [delay + 13, [cx + x * 0.75, water - height], fall],
        [delay + 27, [cx + x, water]],
      ),
      opacity: moving([0, 0], [delay, 0], [delay + 2, 100], [delay + 22, 100], [delay + 27, 0]),
    })
  // The frame in which the star meets the water. Its squash, the drops and the ripples are timed
  // from here; a later landing would shorten the second ripple.
  const land = 24
  // Place and scale return to their first values in the last frame, so the star does not jump when
  // the film starts again.
  return movie('refresh', 375, 80, 60, frames, [
    layer('star', frames, [starShape(13.5, 7.4, 42), gradient('#FF9BB5', '#F5315C', [-8, -10], [8, 12])], {
      place: moving(
        [0, [cx, 27], fall],
        [land, [cx, water - 8], rise],
        [land + 26, [cx, 25], [0.42, 0, 0.58, 1]],
        [frames, [cx, 27]],
      ),
      scale: moving(
        [0, [100, 100]],
        [land - 6, [96, 106]],
        [land, [116, 82]],
        [land + 8, [94, 108]],
        [land + 20, [100, 100]],
        [frames, [100, 100]],
      ),
      turn: moving([0, 0], [land, 0], [land + 34, 144], [frames, 144]),
    }),
    drop(-17, '#FFC83D', 15, land),
    drop(18, '#A98BFF', 19, land + 1),
    ripple(land, 58, '#FF8FB8'),
    ripple(land + 8, 88, '#C9B8FF'),
  ])
}

/** Three beats while a stream has no picture yet; seen on dark ground. */
function videoLoading() {
  const frames = 54
  // Up and back takes 22 frames. The beats start 8 frames apart, at 2, 10 and 18, so the last is
  // down by frame 40 and all rest until 54. A delay above 32 would put the keys out of order.
  const beat = (x, color, delay) =>
    layer(`beat ${x}`, frames, [ellipse(9, 9), fill(color)], {
      place: moving(
        [0, [x, 20]],
        [delay, [x, 20]],
        [delay + 11, [x, 11]],
        [delay + 22, [x, 20]],
        [frames, [x, 20]],
      ),
      scale: moving(
        [0, [82, 82]],
        [delay, [82, 82]],
        [delay + 11, [108, 108]],
        [delay + 22, [82, 82]],
        [frames, [82, 82]],
      ),
    })
  return movie('video loading', 40, 40, 60, frames, [
    beat(7, '#FF5382', 2),
    beat(20, '#FFC83D', 10),
    beat(33, '#A98BFF', 18),
  ])
}

/**
 * The four tab animations need an object with the browser and give a promise of bytes, while the
 * two Lottie ones take no arguments. A caller that treats them alike has to pass the browser and
 * await the result.
 */
export const files = {
  'assets/svga/svga_home_living_button.svga': living,
  'assets/svga/svga_home_discovery_button.svga': discovery,
  'assets/svga/svga_home_msg_button.svga': messages,
  'assets/svga/svga_home_mine_button.svga': mine,
  'assets/lottie/refresh/data.json': refresh,
  'assets/lottie/video_loading/data.json': videoLoading,
}
