// What the filters for the own camera do, each on the same face.
import { readFileSync } from 'node:fs'
import { cast, portrait } from './host.mjs'

const filters = JSON.parse(readFileSync(new URL('../../host/filters.json', import.meta.url), 'utf8'))
const place = 58

/** As the studio tints a camera's picture. */
function seenThrough(tint) {
  const { body, ...picture } = portrait(cast[place], place)
  const colour = `position:absolute;inset:0;background:${tint};mix-blend-mode:soft-light`
  return {
    ...picture,
    body: `<div style="position:relative;isolation:isolate">${body}<div style="${colour}"></div></div>`,
  }
}

export const pictures = Object.fromEntries(
  filters.map(({ file, tint }) => [`host/looks/${file}.webp`, () => seenThrough(tint)]),
)
