import { type Bend, blink, drawBent, type Pose } from './body'
import { type Brush, dice } from './canvas'
import type { Gesture } from './messages'

interface Manner {
  /** Beats in a second. */
  beat: number
  lean: number
  nod: number
  /** Part of the time that the mouth moves. */
  talk: number
}

const calm: Manner = { beat: 0.28, lean: 7, nod: 4, talk: 0.5 }
const manners: Record<string, Manner> = {
  sing: { beat: 0.72, lean: 13, nod: 7, talk: 0.85 },
  music: { beat: 0.66, lean: 13, nod: 6, talk: 0.15 },
  dance: { beat: 0.95, lean: 19, nod: 10, talk: 0.25 },
  game: { beat: 0.4, lean: 6, nod: 5, talk: 0.5 },
  art: { beat: 0.24, lean: 6, nod: 7, talk: 0.25 },
  study: { beat: 0.22, lean: 5, nod: 5, talk: 0.45 },
  cosplay: { beat: 0.5, lean: 11, nod: 6, talk: 0.5 },
}

/** Lets one drawing of a person lean, nod, breathe, talk and blink. */
export class Performer {
  readonly #poses: Map<string, Pose>
  readonly #manner: Manner
  readonly #seed: number
  #name = 'still'
  /** The pose that comes up after the performer has ducked. */
  #next = ''
  #changedAt = -10
  #asked: { name: string; until: number } | null = null

  constructor(kind: string, seed: number, poses: Map<string, Pose>) {
    this.#manner = manners[kind] ?? calm
    this.#seed = seed
    this.#poses = poses
  }

  /** Does it at the next change of pose, which is at once. */
  gesture(gesture: Gesture, time: number): void {
    const names = gesture === 'wave' ? ['wave', 'show'] : ['heart', 'wave']
    const name = names.find(one => this.#poses.has(one)) ?? 'still'
    this.#asked = { name, until: time + 3.4 }
    if (name === this.#name) this.#changedAt = time
  }

  draw(brush: Brush, time: number): void {
    const wanted = this.#poseAt(time)
    const since = time - this.#changedAt
    if (wanted !== this.#name && since > 0.6) {
      this.#next = wanted
      this.#changedAt = time
    }
    // Ducks for a moment, and comes up in the new pose.
    const duck = since < 0.12 ? since / 0.12 : Math.max(0, 1 - (since - 0.12) / 0.3)
    if (this.#next && time - this.#changedAt > 0.11) {
      this.#name = this.#next
      this.#next = ''
    }
    const pose = this.#poses.get(this.#name) ?? (this.#poses.get('still') as Pose)
    const bend = this.#bendAt(time)
    bend.nod += 26 * duck ** 2
    drawBent(brush, pose, bend)
    if (pose.eyes) blink(brush, pose, bend, this.#lidsAt(time))
  }

  /** Another pose every few seconds, the first one most of the time. */
  #poseAt(time: number): string {
    if (this.#asked && time < this.#asked.until) return this.#asked.name
    const roll = dice(this.#seed * 97 + Math.floor(time / 7))
    const others = [...this.#poses.keys()].filter(name => name !== 'still')
    const chosen = others[Math.floor(roll() * others.length)]
    return chosen && roll() < 0.45 && time % 7 > 3 ? chosen : 'still'
  }

  #bendAt(time: number): Bend {
    const { beat, lean, nod, talk } = this.#manner
    const swing = time * beat * Math.PI
    // Phrases of some seconds, with pauses between them.
    const phrase = Math.sin(time * 0.7 + this.#seed) * 0.5 + 0.5
    const speaks = Math.max(0, Math.min(1, (talk - phrase) * 6 + 0.5))
    const syllable = Math.abs(Math.sin(time * 7.3) * Math.sin(time * 4.1 + 1))
    return {
      lean: lean * Math.sin(swing) + 3 * Math.sin(time * 0.41 + this.#seed),
      tilt: lean * 0.55 * Math.sin(swing - 0.5),
      breath: 3.5 * Math.sin(time * 1.5),
      nod: nod * Math.abs(Math.sin(swing)) + 2 * Math.sin(time * 0.9),
      jaw: 9 * speaks * syllable,
    }
  }

  /** 0 open, 1 closed. */
  #lidsAt(time: number): number {
    const roll = dice(this.#seed * 31 + Math.floor(time / 3.1))
    const since = (time % 3.1) - 0.4 - roll() * 2.2
    return Math.max(0, 1 - Math.abs(since) / 0.11)
  }
}
