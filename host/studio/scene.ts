/*
 * Loads the pictures of one person's room, prepares what does not change as bitmaps, and then
 * paints each frame from back to front: backdrop, lights, rear floats, performer, desk, level bars
 * and front floats. The poses reach the performer through one shared map that goes on filling
 * after the scene is ready. Gestures carry no time of their own and take that of the last frame
 * drawn.
 */
import { makePose, type Pose } from './body'
import { type Brush, clear, down, drawn, round } from './canvas'
import { deskTop, drawDesk } from './desk'
import { Floats } from './floats'
import type { Gesture } from './messages'
import { Performer } from './performer'
import { loadIndex, loadPicture, type PoseFile } from './pictures'
import { height, type StageSet, setOf, width } from './sets'

/** What stands on the desk, by what the room is about. */
const things: Record<string, string[]> = {
  sing: ['gifts/rose'],
  music: ['gifts/rose', 'gifts/glowing-star'],
  dance: ['props/mirror-ball', 'gifts/high-heeled-shoe'],
  chat: ['props/hot-beverage', 'gifts/teddy-bear'],
  talk: ['gifts/studio-microphone', 'props/hot-beverage'],
  game: ['gifts/trophy', 'gifts/bubble-tea'],
  cook: ['gifts/birthday-cake', 'gifts/cupcake'],
  travel: ['gifts/airplane', 'gifts/ice-cream'],
  science: ['gifts/ringed-planet', 'gifts/rocket'],
  magic: ['gifts/magic-wand'],
  art: ['gifts/bouquet', 'gifts/hot-beverage'],
  study: ['gifts/hot-beverage', 'gifts/glowing-star'],
  pets: ['props/cat', 'props/dog'],
  fashion: ['gifts/bouquet', 'gifts/lipstick'],
  outdoors: ['props/guitar', 'props/hot-beverage'],
  health: ['gifts/bouquet', 'gifts/hot-beverage'],
  sport: ['gifts/trophy', 'gifts/glowing-star'],
  cosplay: ['gifts/crown', 'gifts/magic-wand'],
}

/** The backdrop is this much larger than the picture, so that it can drift behind the performer. */
const margin = 16

/** The moving picture of one room. */
export class Scene {
  readonly #set: StageSet
  readonly #back: ImageBitmap
  readonly #desk: ImageBitmap
  readonly #glow: ImageBitmap
  readonly #beams: ImageBitmap[]
  readonly #floats: Floats
  readonly #performer: Performer
  readonly #music: boolean
  #time = 0

  /**
   * Takes finished pictures only, so a scene is made through load. The seed is the person's number
   * and goes to both floats and performer.
   */
  private constructor(seed: number, { kind, set, backdrop, onDesk, poses }: Furniture) {
    this.#set = set
    this.#back = drawBack(backdrop, set)
    this.#desk = drawDesk(set, onDesk)
    this.#glow = drawn(256, 256, brush => {
      brush.fillStyle = round(brush, 128, 128, 128, [0, clear(set.light, 0.7)], [1, clear(set.light, 0)])
      brush.fillRect(0, 0, 256, 256)
    })
    this.#beams = (set.beams ?? []).map(drawBeam)
    this.#floats = new Floats(set.floats, set.light, seed)
    this.#performer = new Performer(kind, seed, poses)
    this.#music = ['sing', 'music', 'dance'].includes(kind)
  }

  static async load(person: number): Promise<Scene> {
    const { people, stages } = await loadIndex()
    // Numbers begin at 1: person 1 is people[0], while 0 or a number past the end finds nothing
    // and is refused below.
    const files = people[person - 1]
    const stage = files && stages[files.scene]
    if (!files || !stage) throw new Error(`Nobody has the number ${person}`)
    const set = setOf(files.scene)
    const loadPose = async (pose: PoseFile) => makePose(await loadPicture(pose.file), pose, set.light)
    // These load side by side, and one failure fails the whole scene. A kind without an entry in
    // things gets an empty desk.
    const [backdrop, onDesk, still] = await Promise.all([
      loadPicture(stage),
      Promise.all((things[files.kind] ?? []).map(name => loadPicture(`${name}.webp`))),
      loadPose(files.poses.still),
    ])
    // Performer keeps this very map, so poses added later can be used without telling it. The
    // still pose must be in it from the start, as Performer falls back on it.
    const poses = new Map([['still', still]])
    const scene = new Scene(person, { kind: files.kind, set, backdrop, onDesk, poses })
    // The first picture does not wait for those that come later.
    for (const [name, pose] of Object.entries(files.poses)) {
      // A pose that fails is logged and stays out of the map; the scene goes on without it.
      if (name !== 'still') void loadPose(pose).then(made => poses.set(name, made), console.error)
    }
    return scene
  }

  gesture(gesture: Gesture): void {
    this.#performer.gesture(gesture, this.#time)
    if (gesture === 'thank') this.#floats.burst(this.#time)
  }

  /** `time` in seconds. */
  draw(brush: Brush, time: number): void {
    this.#time = time
    const drift = Math.sin(time * 0.21)
    // Both offsets stay between -30.4 and -1.6, so the backdrop, 32 wider and higher than the
    // picture, never bares an edge.
    brush.drawImage(
      this.#back,
      -margin + drift * margin * 0.9,
      -margin + Math.cos(time * 0.17) * margin * 0.9,
    )
    this.#drawLights(brush, time)
    this.#floats.draw(brush, time, true)
    this.#performer.draw(brush, time)
    brush.drawImage(this.#desk, 0, deskTop - 70)
    if (this.#music) this.#drawLevels(brush, time)
    this.#floats.draw(brush, time, false)
  }

  #drawLights(brush: Brush, time: number): void {
    // Adds light to what is already painted. It must be set back at the end, or performer and desk
    // would be added as light too.
    brush.globalCompositeOperation = 'lighter'
    if (this.#set.glow) {
      const [x, y, radius] = this.#set.glow
      brush.globalAlpha = 0.32 + 0.14 * Math.sin(time * 1.7) + 0.05 * Math.sin(time * 7.1)
      brush.drawImage(this.#glow, x - radius, y - radius, radius * 2, radius * 2)
    }
    for (const [index, beam] of this.#beams.entries()) {
      // The first beam hangs at x 140 and leans right, later ones hang at 400 and lean left, so
      // they point inwards. A swing of 0.34 around 0.3 takes each just past upright.
      const turn = 0.34 * Math.sin(time * 0.45 + index * 2.3) + (index ? 0.3 : -0.3)
      brush.globalAlpha = 0.3 + 0.12 * Math.sin(time * 1.3 + index)
      // This replaces the whole transform, so the scene counts on a brush without one of its own.
      brush.setTransform(
        Math.cos(turn),
        Math.sin(turn),
        -Math.sin(turn),
        Math.cos(turn),
        index ? 400 : 140,
        -30,
      )
      brush.drawImage(beam, -beam.width / 2, 0)
      brush.resetTransform()
    }
    brush.globalAlpha = 1
    brush.globalCompositeOperation = 'source-over'
  }

  /** Bars of light on the desk's front that follow the music. */
  #drawLevels(brush: Brush, time: number): void {
    const { light } = this.#set
    brush.fillStyle = down(brush, height - 120, height, [0, clear(light, 0.5)], [1, clear(light, 0.08)])
    brush.beginPath()
    for (let index = 0; index < 18; index++) {
      const beat = Math.abs(Math.sin(time * 2.2 + index * 0.9) * Math.sin(time * 3.7 + index * 1.7))
      // Bars are between 14 and 110 high, and the last one spans x 518 to 532 of 540. The 10 added
      // to the drawn height hides the lower round corners below the picture.
      const high = 14 + 96 * beat
      brush.roundRect(8 + index * 30, height - high, 14, high + 10, 7)
    }
    brush.fill()
  }
}

interface Furniture {
  kind: string
  set: StageSet
  backdrop: ImageBitmap
  onDesk: ImageBitmap[]
  poses: Map<string, Pose>
}

/** A little out of focus, as behind a real face. */
function drawBack(stage: ImageBitmap, { cut = 60 }: StageSet): ImageBitmap {
  const [wide, high] = [width + 2 * margin, height + 2 * margin]
  return drawn(wide, high, brush => {
    brush.filter = 'blur(1.6px)'
    // Fitted to the width, then moved up by the cut. With a cut of 150 the stage must be about
    // twice as high as wide, or the bottom of the bitmap stays empty.
    brush.drawImage(stage, 0, -cut, wide, (wide * stage.height) / stage.width)
    brush.filter = 'none'
    brush.fillStyle = down(brush, 0, 200, [0, '#12062e70'], [1, '#12062e00'])
    brush.fillRect(0, 0, wide, 200)
  })
}

function drawBeam(colour: string): ImageBitmap {
  // The 24 pixels free on each side leave room for the blur. The top has none, but beams hang from
  // 30 above the picture, where that edge is not seen.
  return drawn(220, 640, brush => {
    brush.filter = 'blur(9px)'
    brush.fillStyle = down(brush, 0, 620, [0, clear(colour, 0.95)], [1, clear(colour, 0)])
    brush.beginPath()
    brush.moveTo(100, 0)
    brush.lineTo(120, 0)
    brush.lineTo(196, 620)
    brush.lineTo(24, 620)
    brush.fill()
  })
}
