import { when } from 'mobx'
import { runGuarded } from '../platform/guarded_zone'
import { withCode } from '../platform/host/connectivity'
import { type Layer, LayerState } from './layer'
import type { LiveRoom } from './live_room'
import type { ItemTakers } from './room_messages'
import { RoomVideoState } from './video/video_layer'

/** Without a picture, too, they come in the end. */
const PICTURE_PATIENCE = 3000
/** What came before these would be old news. */
const MOST_KEPT = 300

type Kind = keyof ItemTakers
type Layers = readonly Layer<never>[]

/** Layers whose code comes after the room's first picture. They have one place together in the page's list. */
export class LaterLayers {
  /** Null until their code is there. */
  layers: Layers | null = null
  /** Keeps their place meanwhile. */
  readonly keeper: Layer = { State: keeperOf(this), views: {} }

  constructor(
    /** The items that they take: what the room says before they are there is kept for them. */
    readonly kinds: readonly Kind[],
    private readonly load: () => Promise<Layers>,
  ) {}

  async fetch(): Promise<Layers> {
    this.layers ??= await this.load()
    return this.layers
  }
}

function keeperOf(later: LaterLayers) {
  return class LayerKeeper extends LayerState {
    #kept: [Kind, never][] = []

    override readonly items: ItemTakers = Object.fromEntries(
      later.kinds.map(kind => [kind, (message: never) => this.#keep(kind, message)]),
    )

    protected override start(): void {
      void this.#fetchAfterPicture()
    }

    readonly #fetchAfterPicture = this.latest(async wait => {
      const hasPicture = () => this.room.layer(RoomVideoState)?.hasPicture ?? true
      await wait(when(hasPicture, { timeout: PICTURE_PATIENCE }).catch(() => {}))
      this.own(
        withCode(
          () => later.fetch(),
          layers => this.#makeWay(this.room, layers),
        ),
      )
    })

    #makeWay(room: LiveRoom, layers: Layers): void {
      if (!this.alive) return
      room.fillShelf()
      const takers = room.layers.filter(({ layer }) => layers.includes(layer)).map(({ state }) => state.items)
      for (const [kind, message] of this.#kept)
        for (const items of takers) runGuarded(() => items[kind]?.(message))
      this.end()
    }

    #keep(kind: Kind, message: never): void {
      this.#kept.push([kind, message])
      if (this.#kept.length > MOST_KEPT) this.#kept.shift()
    }
  }
}
