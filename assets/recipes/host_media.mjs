// What lies on the stand-in phone, photos of all shapes, and the short films of its people.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { film } from '../kit/film.mjs'
import { person } from '../kit/people.mjs'
import { scenes } from '../kit/scenes.mjs'
import { circle, emoji, radial, shadow, svg } from '../kit/svg.mjs'
import { cast } from './host.mjs'

/** Width and height | place | what is in it, the largest first. A number is one of the cast. */
const photos = `
640 480|beach|sailboat,dolphin,sun
480 640|garden|59,tulip,butterfly
520 520|cozy_peach|cat,yarn,fish
640 480|neon_pink|31,studio-microphone,bubble-tea
480 640|camp|tent,guitar,hot-beverage
640 480|kitchen|steaming-bowl,chopsticks,dumpling
480 720|library|books,glasses,hot-beverage
480 640|space|astronaut,telescope,comet
520 520|cozy_lilac|birthday-cake,wrapped-gift,balloon
900 360|garden|bicycle,sunflower,butterfly
480 800|stage_violet|1,glowing-star,musical-notes
640 480|cozy_mint|dog,bone,paw-prints`
  .trim()
  .split('\n')

/**
 * A number such as '31' picks cast[30], because the rows count people from one. A name such as
 * 'cat' turns into NaN, which is falsy, and falls through to the emoji of that name.
 */
const drawn = (thing, options) =>
  Number(thing) ? person(cast[thing - 1].look, options) : emoji(thing, options)

/**
 * The first name in the last column becomes the main subject, the second stands in the lower left
 * corner and the third in the lower right. The corner things go straight to emoji, so a cast
 * number works only in first place, and a row needs all three.
 */
function photo(line) {
  const [size, place, things] = line.split('|')
  const [w, h] = size.split(' ').map(Number)
  const [main, left, right] = things.split(',')
  // Everything is measured by the shorter edge, so the wide strip of 900 by 360 gets a subject
  // that suits a height of 360 instead of one that bursts out of it.
  const side = Math.min(w, h)
  const soft = shadow(9, '#1A0B33', 0.4, 0, 8)
  const light = radial(0.5, 0.5, 0.5, [0, '#fff', 0.6], [1, '#fff', 0])
  // A person fills far more of the picture than a thing does: with a side of 480 a cast member is
  // 393.6 wide and the tent 249.6.
  const big = side * (Number(main) ? 0.82 : 0.52)
  // A person is let down until the lowest 8% falls below the edge, so the body seems to go on
  // outside the picture. A thing is centred at 60% of the height instead, right on the pool of
  // light.
  const body = `${scenes[place](w, h)}<defs>${soft.def}${light.def}</defs>
    ${circle(w / 2, h * 0.6, side * 0.42, { fill: light.fill })}
    <g ${soft.use}>${drawn(main, { x: (w - big) / 2, y: Number(main) ? h - big * 0.92 : h * 0.6 - big / 2, size: big })}</g>
    <g ${soft.use}>${emoji(left, { x: w * 0.07, y: h - side * 0.32, size: side * 0.25, turn: -8 })}${emoji(right, { x: w * 0.93 - side * 0.23, y: h - side * 0.3, size: side * 0.23, turn: 9 })}</g>`
  return { w, h, scale: 2, quality: 72, body: svg(w, h, body) }
}

/** Runs in the browser: someone or something sways before a place, and things rise past it. */
function performance(canvas, images) {
  // Nothing from the module is used in here, because the browser does not share its bindings: all
  // that the scene needs comes in through the canvas and the images.
  const c = canvas.getContext('2d')
  const { width: W, height: H } = canvas
  const turn = Math.PI * 2
  // A drawing is slow to paint: each is painted once.
  const painted = (image, width, height = width) => {
    const copy = Object.assign(document.createElement('canvas'), { width, height })
    copy.getContext('2d').drawImage(image, 0, 0, width, height)
    return copy
  }
  const back = painted(images.back, W, H)
  const main = painted(images.main, 560)
  // Matches the thing0, thing1 keys that record hands over, however many a row lists. At least one
  // is needed, or the remainder below has no valid index.
  const things = Object.keys(images).filter(name => name.startsWith('thing'))
  // Fixed steps and remainders scatter the nine instead of chance, so each run gives the same
  // film. For i = 3 the place across is 0.08 + 1.11 % 0.84 = 0.35.
  const rising = Array.from({ length: 9 }, (_, i) => ({
    what: painted(images[things[i % things.length]], 120),
    x: 0.08 + ((i * 0.37) % 0.84),
    size: W * (0.09 + ((i * 0.29) % 0.07)),
    phase: (i * 0.23) % 1,
  }))
  const size = W * 1.02
  // Draws one frame for a moment t. The sines make whole turns and the risers wrap, so t = 1 looks
  // like t = 0 and the film can loop.
  return t => {
    // Swings between 1.02 and 1.10 and so stays above 1: the background covers the whole canvas in
    // each frame, which is why nothing has to be cleared first.
    const near = 1.06 + 0.04 * Math.sin(turn * t)
    c.drawImage(back, (W - W * near) / 2, (H - H * near) / 2, W * near, H * near)
    const draw = ({ what, x, size, phase }) => {
      const way = (t + phase) % 1
      // Fades in over the first fifth of the way and out over the last third. At both ends it is
      // invisible, which hides the jump from the top back to the bottom.
      c.globalAlpha = Math.min(1, way * 5) * Math.min(1, (1 - way) * 3)
      c.drawImage(
        what,
        x * W + Math.sin(turn * (way + phase)) * 16 - size / 2,
        H * (0.95 - way * 0.9),
        size,
        size,
      )
      c.globalAlpha = 1
    }
    // Five rise behind the main figure and the other four in front of it, which gives the flat
    // drawings some depth.
    for (const one of rising.slice(0, 5)) draw(one)
    c.save()
    // The origin moves to just below the lower edge, so the figure sways from its foot and not
    // around its middle.
    c.translate(W / 2, H * 1.02)
    c.rotate(0.05 * Math.sin(turn * 2 * t))
    // Width and height change in opposite directions, so the figure squashes and stretches instead
    // of merely growing.
    c.scale(1 + 0.012 * Math.sin(turn * 4 * t), 1 - 0.014 * Math.sin(turn * 4 * t))
    c.drawImage(main, -size / 2, -size * 0.97, size, size)
    c.restore()
    for (const one of rising.slice(5)) draw(one)
  }
}

/** Seconds | place | who or what | what rises. */
const films = `
5|stage_rose|1|musical-note,red-heart
6|stage_azure|3|musical-notes,glowing-star
5|stage_gold|8|sparkles,party-popper
5|cozy_lilac|14|red-heart,paw-prints
6|beach|10|spiral-shell,sun
5|neon_amber|30|high-voltage,fire
5|cozy_peach|cat|red-heart,fish
2|garden|butterfly|tulip,sparkles
5|neon_pink|12|video-game,trophy
5|stage_violet|21|musical-notes,sparkles
5|camp|28|fire,glowing-star
5|kitchen|33|croissant,red-heart
5|stage_azure|38|ballet-shoes,musical-note
5|beach|42|tropical-fish,spiral-shell
5|stage_gold|49|basketball,trophy
5|cozy_mint|57|musical-notes,high-voltage
5|garden|64|lotus,butterfly`
  .trim()
  .split('\n')

const record = (browser, line) => {
  // The keys given to film below are the names that performance reads from its images, so both
  // have to change together.
  const [seconds, place, main, things] = line.split('|')
  const small = name => svg(120, 120, emoji(name, { size: 120 }))
  return film(browser, {
    ...{ width: 540, height: 960, fps: 20, crf: 33, seconds: Number(seconds) },
    scene: performance,
    pictures: {
      back: svg(540, 960, scenes[place](540, 960)),
      main: svg(560, 560, drawn(main, { size: 560 })),
      ...Object.fromEntries(things.split(',').map((name, i) => [`thing${i}`, small(name)])),
    },
  })
}

/** Both files of a film come from one recording. */
const taken = new Map()
/**
 * The recording is stored before anyone awaits it, so the clip and the still can be asked for at
 * the same moment and still share one. A failed recording stays in the map too.
 */
const takeOnce = (browser, line) => {
  if (!taken.has(line)) taken.set(line, record(browser, line))
  return taken.get(line)
}

/** A picture that moves, as people send them. */
async function animated(browser) {
  // Chosen by position: index 6 is the row with the cat, so a row added above it changes what the
  // GIF shows.
  const { clip } = await takeOnce(browser, films[6])
  const folder = mkdtempSync(join(tmpdir(), 'gif-'))
  const [source, target] = [join(folder, 'a.mp4'), join(folder, 'a.gif')]
  writeFileSync(source, clip)
  // The crop takes the lowest 540 by 540 of the 960 high frame, as 420 + 540 = 960. The frames are
  // then split, one copy to find 48 colours and one to be painted with them.
  const filter =
    'fps=8,crop=540:540:0:420,scale=180:180,split[a][b];[a]palettegen=max_colors=48[p];[b][p]paletteuse=dither=none'
  // Standing before the input, -t limits what is read: 2.5 seconds at 8 frames make 20 frames. The
  // call blocks until ffmpeg is done and throws if it fails.
  execFileSync('ffmpeg', ['-y', '-loglevel', 'error', '-t', '2.5', '-i', source, '-vf', filter, target])
  const data = readFileSync(target)
  rmSync(folder, { recursive: true })
  return data
}

/**
 * Each row may yield several path and recipe pairs, which flatMap joins into one object. Ids count
 * from one and are padded to two digits, so the first row is 01.
 */
const numbered = (list, make) =>
  Object.fromEntries(list.flatMap((one, i) => make(one, String(i + 1).padStart(2, '0'))))

/**
 * The values are functions, so importing the module draws nothing. The number in a path is the
 * position of its row, so a new row belongs at the end if old names are to keep their pictures.
 */
export const pictures = numbered(photos, (line, id) => [[`host/gallery/g${id}.jpg`, () => photo(line)]])

export const files = {
  ...numbered(films, (line, id) => [
    [`host/films/f${id}.mp4`, async ({ browser }) => (await takeOnce(browser, line)).clip],
    [
      `host/films/f${id}.webp`,
      async ({ browser }) =>
        sharp((await takeOnce(browser, line)).still)
          .webp({ quality: 70, effort: 6 })
          .toBuffer(),
    ],
  ]),
  'host/gallery/cat.gif': ({ browser }) => animated(browser),
}
