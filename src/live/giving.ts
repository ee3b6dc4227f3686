import { LayerState } from './layer'

export interface GivingOptions {
  /** A web page may ask for one kind of tabs. */
  only?: 'gifts' | 'bag'
}

/** The way to give something, for layers that know nothing of gifts: `room.layer(GivingState)`. */
export abstract class GivingState extends LayerState {
  /** Completes when its panel has closed. */
  abstract readonly open: (options?: GivingOptions) => Promise<void>
}
