import { castle } from './castle'
import { dragon } from './dragon'
import { ferrisWheel } from './ferris_wheel'
import type { MakeFilm } from './film'
import { fireworks } from './fireworks'
import { jewel } from './jewel'
import { journey } from './journey'
import { phoenix } from './phoenix'
import { planet } from './planet'
import { rocket } from './rocket'

/** By the name of the gift's picture. */
export const films: Readonly<Record<string, MakeFilm | undefined>> = {
  castle,
  dragon,
  'ferris-wheel': ferrisWheel,
  fireworks,
  'phoenix-bird': phoenix,
  'ringed-planet': planet,
  rocket,

  ring: jewel('ring', { night: '#3a0a3a', light: '#ffb3d9', rain: 'heart', bob: 0 }),
  crown: jewel('crown', { night: '#2a1238', light: '#ffd766', rain: 'star', bob: 0, worn: true }),
  'carousel-horse': jewel('carousel-horse', { night: '#1d1450', light: '#ffc2e2', rain: 'petal', bob: 44 }),
  unicorn: jewel('unicorn', { night: '#1b1158', light: '#d9b8ff', rain: 'star', bob: 16 }),
  'shooting-star': jewel('glowing-star', { night: '#0a1040', light: '#ffe48a', rain: 'star', bob: 12 }),

  'racing-car': journey('racing-car', { night: '#12063a', light: '#ff9a3c', sway: 3, exit: [-1050, 60] }),
  sailboat: journey('sailboat', { night: '#052a4a', light: '#7fd8ff', sway: 16, exit: [-1000, 0] }),
  helicopter: journey('helicopter', {
    night: '#1a1440',
    light: '#ffd35c',
    sway: 20,
    flies: true,
    exit: [-700, -700],
  }),
  airplane: journey('airplane', {
    night: '#08204a',
    light: '#9fd0ff',
    turn: -0.785,
    sway: 12,
    flies: true,
    exit: [0, -1300],
  }),
}
