import { LayerState } from './layer'
import type { LiveRoom } from './live_room'

// What leads to panels whose layers come after the picture. They are asked for by these: `room.layer(GivingState)`.

export interface GivingOptions {
  /** A web page may ask for one kind of tabs. */
  only?: 'gifts' | 'bag'
}

/** The way to give something. */
export abstract class GivingState extends LayerState {
  /** Completes when its panel has closed. */
  abstract readonly open: (options?: GivingOptions) => Promise<void>
  /** The button that gives the same again lies at the lower right of the room. */
  abstract readonly offersAgain: boolean
}

/** What can take the place of the chat. */
export abstract class PanelsState<Room extends LiveRoom = LiveRoom> extends LayerState<Room> {
  abstract readonly coversChat: boolean
}

/** The way to the room's games and events. */
export abstract class PlayState extends LayerState {
  /** One of them is new to the user. */
  abstract readonly hasNew: boolean
  abstract readonly openPlaySheet: () => Promise<void>
}
