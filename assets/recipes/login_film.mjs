// The moving ground of the login page: stars over bright billows, and people who are live right now drifting by.
import sharp from 'sharp'
import { film } from '../kit/film.mjs'
import { emoji, svg } from '../kit/svg.mjs'

/**
 * Larger than any use of it: the biggest bubble draws its person at 80 * 1.74 = 139.2, so the
 * pictures are scaled down and stay crisp.
 */
const SIZE = 200
/**
 * The order matters: a bubble names its person by index, so who: 2 is the third entry. Reordering
 * the list changes the faces.
 */
const people = [
  'woman-medium-light',
  'man-singer-light',
  'woman-singer-light',
  'princess-light',
  'woman-artist-medium-light',
  'man-curly-hair-medium-light',
  'woman-red-hair-light',
  'woman-astronaut-light',
]
/**
 * These names double as image keys, and the risers in the scene look them up by name. A name used
 * there but absent here would leave drawImage without an image.
 */
const things = ['red-heart', 'sparkling-heart', 'glowing-star', 'rose']

/** Runs in the browser. Every movement makes whole turns between 0 and 1. */
function scene(canvas, images) {
  const c = canvas.getContext('2d')
  const { width: W, height: H } = canvas
  const TAU = Math.PI * 2
  // Scrambles a number into a fixed value from 0 up to but not including 1. Unlike Math.random it
  // gives the same stars on each run; offsets such as 200 or 400 give each property its own
  // series.
  const noise = n => {
    const x = Math.sin(n * 127.1 + 11.7) * 43758.5453
    return x - Math.floor(x)
  }
  // The power of 1.3 draws the stars towards the top: a value of 0.5 becomes about 0.41 before
  // scaling. The turns are whole numbers from 1 to 3, so each twinkle ends where it began.
  const stars = Array.from({ length: 90 }, (_, i) => ({
    x: noise(i) * W,
    y: noise(i + 200) ** 1.3 * H * 0.6,
    r: 0.7 + noise(i + 400) * 1.9,
    turns: 1 + Math.floor(noise(i + 600) * 3),
    phase: noise(i + 800),
  }))
  // Far bubbles first. Those that lie over the middle stay clear of the logo above and the buttons below.
  const bubbles = [
    { who: 6, x: 0.84, y: 0.3, r: 29, ring: '#8FD3FF', far: 1 },
    { who: 5, x: 0.13, y: 0.335, r: 32, ring: '#FFC48A', far: 1 },
    { who: 7, x: 0.37, y: 0.398, r: 31, ring: '#C9B0FF', far: 1 },
    { who: 1, x: 0.84, y: 0.422, r: 48, ring: '#9BE7FF' },
    { who: 4, x: 0.15, y: 0.462, r: 46, ring: '#FFD36E' },
    { who: 2, x: 0.5, y: 0.505, r: 80, ring: '#FF7DB0', live: true },
    { who: 0, x: 0.15, y: 0.582, r: 41, ring: '#B79BFF' },
    { who: 3, x: 0.86, y: 0.562, r: 55, ring: '#FF9E8A' },
  ]
  const rising = Array.from({ length: 16 }, (_, i) => ({
    what: ['red-heart', 'glowing-star', 'red-heart', 'sparkling-heart', 'rose'][i % 5],
    x: 0.06 + noise(i + 31) * 0.88,
    size: 17 + noise(i + 57) * 21,
    phase: noise(i + 73),
    sway: 10 + noise(i + 91) * 20,
  }))

  // Two sines are added, so the crest lies up to 1.45 times the height from its level. The turns
  // must be whole for the loop to close; a negative number makes the main wave run the other way.
  function billow(level, height, turns, phase, t, from, to, alpha) {
    const y = x =>
      level +
      Math.sin((x / W) * TAU * 0.9 + TAU * (turns * t + phase)) * height +
      Math.sin((x / W) * TAU * 1.7 - TAU * (t + phase * 2)) * height * 0.45
    c.beginPath()
    c.moveTo(0, H)
    // Steps of 6 land exactly on the right edge, as 540 / 6 = 90. A width that 6 does not divide
    // would leave the last bit to a slanting line.
    for (let x = 0; x <= W; x += 6) c.lineTo(x, y(x))
    c.lineTo(W, H)
    const ground = c.createLinearGradient(0, level - height, 0, level + 330)
    ground.addColorStop(0, from)
    ground.addColorStop(1, to)
    c.globalAlpha = alpha
    c.fillStyle = ground
    c.fill()
    // The crest catches the light.
    c.beginPath()
    // The crest is traced again without the lower corners, or the stroke would also run down the
    // sides.
    for (let x = 0; x <= W; x += 6) c.lineTo(x, y(x))
    c.lineWidth = 2.2
    c.strokeStyle = '#ffffff'
    c.globalAlpha = alpha * 0.45
    c.stroke()
    c.globalAlpha = 1
  }

  function glow(x, y, r, color, alpha) {
    const light = c.createRadialGradient(x, y, 0, x, y, r)
    light.addColorStop(0, color)
    // Adds two digits of alpha to the colour, so it has to be written as six hex digits. Keeping
    // the hue avoids a grey fringe in the fade.
    light.addColorStop(1, `${color}00`)
    c.globalAlpha = alpha
    c.fillStyle = light
    c.fillRect(x - r, y - r, r * 2, r * 2)
    c.globalAlpha = 1
  }

  function bubble({ who, x, y, r, ring, far, live }, i, t) {
    // The index shifts the phase of each bubble, so they do not bob in step, while each still
    // makes one whole turn.
    const cx = x * W + Math.sin(TAU * (t + i * 0.37)) * 7
    const cy = y * H + Math.cos(TAU * (t + i * 0.23)) * 13
    c.save()
    c.globalAlpha = far ? 0.72 : 1
    if (live) {
      for (const wave of [0, 0.5]) {
        // Two rings follow each other half a pulse apart, four pulses in each loop. At t = 0.05
        // they have spread by 0.2 and 0.7, thinning and fading as they go.
        const spread = (t * 4 + wave) % 1
        c.beginPath()
        c.arc(cx, cy, r + 5 + spread * 30, 0, TAU)
        c.lineWidth = 3.5 * (1 - spread)
        c.strokeStyle = ring
        c.globalAlpha = 0.8 * (1 - spread)
        c.stroke()
      }
      c.globalAlpha = 1
    }
    const ground = c.createLinearGradient(cx - r, cy - r, cx + r, cy + r)
    ground.addColorStop(0, '#ffffff')
    ground.addColorStop(1, ring)
    c.beginPath()
    c.arc(cx, cy, r, 0, TAU)
    c.fillStyle = ground
    c.shadowColor = 'rgba(40, 8, 90, 0.45)'
    c.shadowBlur = 22
    c.shadowOffsetY = 8
    c.fill()
    // Switched off before the person and the outline are drawn, or each of those would cast a
    // shadow too.
    c.shadowColor = 'transparent'
    // A clip can be undone only by restore, so it gets a save of its own. The circle just filled
    // is still the current path and serves as the clip.
    c.save()
    c.clip()
    // The person is moved down by 0.17 of the radius. With r = 80 the lower edge comes to 83.2
    // below the centre, just outside the circle, so the clip cuts it along the curve.
    const size = r * 1.74
    c.drawImage(images[`person${who}`], cx - size / 2, cy - size / 2 + r * 0.17, size, size)
    c.restore()
    c.beginPath()
    c.arc(cx, cy, r, 0, TAU)
    c.lineWidth = far ? 2.5 : 4
    c.strokeStyle = '#ffffff'
    c.stroke()
    if (live) {
      c.beginPath()
      c.roundRect(cx - 37, cy + r - 15, 74, 28, 14)
      c.fillStyle = '#FF3D78'
      c.fill()
      c.lineWidth = 3
      c.stroke()
      for (let bar = 0; bar < 4; bar++) {
        // Bars move between 6 and 15 high around the middle of the pill, each a little behind its
        // neighbour.
        const high = 6 + 9 * Math.abs(Math.sin(TAU * (t * 4 + bar * 0.17)))
        c.beginPath()
        c.roundRect(cx - 17 + bar * 10, cy + r - 1 - high / 2, 4.5, high, 2.2)
        c.fillStyle = '#fff'
        c.fill()
      }
    }
    c.restore()
  }

  // Paints from back to front: sky, glows, stars, the far billow, risers, bubbles and then three
  // nearer billows.
  return t => {
    const sky = c.createLinearGradient(0, 0, 0, H)
    for (const [at, color] of [
      [0, '#2A1C86'],
      [0.25, '#5A32C4'],
      [0.47, '#B04BD0'],
      [0.62, '#FF6FA6'],
      [0.74, '#FFB08A'],
    ])
      sky.addColorStop(at, color)
    c.fillStyle = sky
    c.fillRect(0, 0, W, H)
    glow(W * (0.2 + 0.06 * Math.sin(TAU * t)), H * 0.2, 330, '#4F8BFF', 0.5)
    glow(W * (0.9 + 0.05 * Math.cos(TAU * t)), H * 0.34, 340, '#FF5FB4', 0.5)
    glow(W * 0.5, H * 0.68, 380, '#FFE2A8', 0.55 + 0.12 * Math.sin(TAU * t))
    for (const { x, y, r, turns, phase } of stars) {
      c.globalAlpha = 0.35 + 0.6 * (0.5 + 0.5 * Math.sin(TAU * (turns * t + phase)))
      c.fillStyle = '#fff'
      c.beginPath()
      c.arc(x, y, r, 0, TAU)
      c.fill()
    }
    c.globalAlpha = 1
    billow(H * 0.69, 17, 1, 0, t, '#FF8FC0', '#9A4BE0', 0.75)
    for (const { what, x, size, phase, sway } of rising) {
      const way = (t + phase) % 1
      const y = H * (0.69 - way * 0.5)
      // Invisible at both ends of the way. That matters here, since the sway below makes one and a
      // half turns and would otherwise be seen to jump when the way wraps.
      c.globalAlpha = Math.min(1, way * 6) * Math.min(1, (1 - way) * 2.2) * 0.95
      c.save()
      c.translate(x * W + Math.sin(TAU * (way * 1.5 + phase)) * sway, y)
      c.rotate(Math.sin(TAU * (way * 2 + phase)) * 0.3)
      c.drawImage(images[what], -size / 2, -size / 2, size, size)
      c.restore()
    }
    c.globalAlpha = 1
    for (const [i, one] of bubbles.entries()) bubble(one, i, t)
    billow(H * 0.755, 20, -1, 0.35, t, '#C65BE8', '#5A35C8', 0.9)
    billow(H * 0.83, 18, 1, 0.6, t, '#7B4BEE', '#2A1C86', 0.95)
    billow(H * 0.91, 15, -1, 0.15, t, '#4E33C0', '#180F55', 1)
  }
}

const pictures = {
  ...Object.fromEntries(
    people.map((name, i) => [`person${i}`, svg(SIZE, SIZE, emoji(name, { size: SIZE }))]),
  ),
  ...Object.fromEntries(things.map(name => [name, svg(SIZE, SIZE, emoji(name, { size: SIZE }))])),
}

let taken
/**
 * The first call starts the film and later ones get the same result, so the clip and the still
 * match. The browser of a later call is not used.
 */
const record = browser => {
  taken ??= film(browser, { width: 540, height: 1170, fps: 25, seconds: 10, crf: 25, scene, pictures })
  return taken
}

export const files = {
  'assets/video/login_bg.mp4': async ({ browser }) => (await record(browser)).clip,
  'assets/video/login_bg.jpg': async ({ browser }) =>
    sharp((await record(browser)).still)
      .jpeg({ quality: 74, mozjpeg: true })
      .toBuffer(),
}
