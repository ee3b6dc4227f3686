import type { Host } from './host'
import type { Look } from './studio/look'

/** The pictures of a woman and a man who sit before this camera, and are in no room of the hall. */
const [her, him] = [59, 65]
/** The numbers of the kits that work on the skin. */
const [whitening, smoothing] = [1, 2]

const warmUp = 8000

/** The camera of this phone. Whoever holds it sits at home; turned round, it sees who sits opposite. */
export class Camera {
  readonly #host: Host
  #id = 0
  #isTurned = false
  /** Until when its stream rests, in milliseconds: while nobody sees the app, and for a moment after. */
  #restsUntil = 0
  #look: Look = { mirrored: false, tint: '', strength: 0, white: 0, smooth: 0 }

  constructor(host: Host) {
    this.#host = host
    globalThis.document?.addEventListener('visibilitychange', () => {
      this.#restsUntil = document.hidden ? Infinity : Date.now() + warmUp
    })
  }

  get isResting(): boolean {
    return Date.now() < this.#restsUntil
  }

  open(): number {
    if (!this.#host.settings.permissions) throw new Error('The camera may not be used')
    const { textures, studio } = this.#host
    this.#isTurned = false
    this.#id = textures.newId(studio)
    return this.#id
  }

  /** Completes with the first picture. */
  async show(): Promise<void> {
    const { studio } = this.#host
    studio.look(this.#id, this.#look)
    await studio.start(this.#id, this.#person)
  }

  /** Broadcasters of the hall see themselves. */
  get #person(): number {
    const { session, world } = this.#host
    const { id, gender } = world.people.get(session.savedUid)
    const self = world.rooms.pictureOf(`${id}001`) || (gender === 1 ? him : her)
    if (!this.#isTurned) return self
    return self === him ? her : him
  }

  turn(): void {
    this.#isTurned = !this.#isTurned
    void this.show()
  }

  /** 1 when its picture is mirrored now. */
  mirror(): number {
    this.#change({ mirrored: !this.#look.mirrored })
    return this.#look.mirrored ? 1 : 0
  }

  /** `path`: of an unpacked filter; none for the picture as it is. */
  filter(path: string): void {
    const { resources } = this.#host
    this.#change({ tint: path && (JSON.parse(resources.read(path, 'look.json')) as { tint: string }).tint })
  }

  strengthen(strength: number): void {
    this.#change({ strength })
  }

  beautify(kind: number, value: number): void {
    if (kind === whitening) this.#change({ white: value })
    if (kind === smoothing) this.#change({ smooth: value })
  }

  hide(): void {
    this.#host.studio.stop(this.#id)
  }

  release(): void {
    this.#host.textures.release(this.#id)
  }

  #change(change: Partial<Look>): void {
    this.#look = { ...this.#look, ...change }
    this.#host.studio.look(this.#id, this.#look)
  }
}
