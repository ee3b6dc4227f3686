// People of the emoji set in other clothes and with other hair: one drawing gives many persons.
import { emoji } from './svg.mjs'

/** Where the face is in a drawing of 32 units, and how wide it is. */
const faces = {
  'raising-hand': [19.2, 14.5, 12],
  'tipping-hand': [12.4, 13, 14],
  'gesturing-ok': [16, 16, 12],
  singer: [14.4, 13.4, 12],
  artist: [15, 13.4, 12],
  '': [16, 16, 25],
  'curly-hair': [16, 16, 25],
  'red-hair': [16, 16, 25],
  'blonde-hair': [16, 16, 25],
  'white-hair': [16, 16, 25],
  beard: [16, 16, 25],
  bald: [16, 16, 25],
  'old-woman': [16, 16, 25],
  'old-man': [16, 16, 25],
}
export const faceOf = base => faces[base.replace(/^(woman|man|girl|boy)-?/, '')] ?? [16, 13, 12]

const hair = {
  black: null,
  brown: [22, 0.42, 0.07],
  auburn: [8, 0.5, 0.08],
  plum: [300, 0.34, 0.09],
  honey: [34, 0.55, 0.22],
  rose: [338, 0.5, 0.3],
  blue: [222, 0.5, 0.2],
}

function toHsl(hex) {
  const full = hex.length === 4 ? hex.replace(/[^#]/g, '$&$&') : hex
  const [r, g, b] = [1, 3, 5].map(i => parseInt(full.slice(i, i + 2), 16) / 255)
  const [max, min] = [Math.max(r, g, b), Math.min(r, g, b)]
  const l = (max + min) / 2
  const d = max - min
  if (d === 0) return [0, 0, l]
  const s = d / (1 - Math.abs(2 * l - 1))
  const h = max === r ? ((g - b) / d + 6) % 6 : max === g ? (b - r) / d + 2 : (r - g) / d + 4
  return [h * 60, s, l]
}

const fromHsl = (h, s, l) => `hsl(${h.toFixed(1)} ${(s * 100).toFixed(1)}% ${(l * 100).toFixed(1)}%)`

/**
 * Draws a person. `cloth` is the hue that a woman's violet or a man's blue clothes take, `hairColor` one of the
 * names above. Everything else keeps its colours.
 */
export function person({ base, skin, cloth, hairColor = 'black' }, options) {
  const drawn = emoji(`${base}-${skin}`, options)
  const man = /^(man|boy)/.test(base)
  const [low, high, own] = man ? [190, 232, 210] : [245, 300, 265]
  const wanted = hair[hairColor]
  return drawn.replaceAll(/#(?:[0-9a-f]{6}|[0-9a-f]{3})\b/gi, color => {
    const [h, s, l] = toHsl(color)
    if (wanted && l < 0.36 && s < 0.4 && (h > 230 || h < 30))
      return fromHsl(wanted[0], wanted[1], Math.min(0.7, l + wanted[2]))
    if (cloth !== undefined && s > 0.16 && l > 0.26 && h >= low && h <= high)
      return fromHsl((h - own + cloth + 360) % 360, man ? s * 0.72 : s, l)
    return color
  })
}
