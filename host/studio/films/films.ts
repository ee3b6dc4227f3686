import { castle } from './castle'
import { dragon } from './dragon'
import { ferrisWheel } from './ferris_wheel'
import type { MakeFilm } from './film'
import { fireworks } from './fireworks'
import { phoenix } from './phoenix'
import { planet } from './planet'
import { rocket } from './rocket'

/** By the last part of their address. */
export const films: Readonly<Record<string, MakeFilm | undefined>> = {
  castle,
  dragon,
  'ferris-wheel': ferrisWheel,
  fireworks,
  'phoenix-bird': phoenix,
  'ringed-planet': planet,
  rocket,
}
