// The tabs of the gift panel, as the platform sends them.
import { icon, linear, svg } from '../kit/svg.mjs'

const tabs = {
  hot: ['fire-fill', '#FFB03C', '#FF3C5F'],
  lucky: ['sparkles-2-fill', '#8FF0A8', '#17B890'],
  grand: ['diamond-2-fill', '#C9B0FF', '#8A5CFF'],
  noble: ['vip-2-fill', '#FFE9A3', '#F0A82E'],
  boxes: ['gift-2-fill', '#FF9FD0', '#F23C9A'],
  bag: ['shopping-bag-3-fill', '#9FD6FF', '#3C8CFF'],
}

function tab(name, colors) {
  const ground = linear(60, ...colors)
  const drawn = icon(name, { size: 22 }).replaceAll('currentColor', ground.fill)
  return { w: 22, h: 22, body: svg(22, 22, `<defs>${ground.def}</defs>${drawn}`) }
}

export const pictures = Object.fromEntries(
  Object.entries(tabs).flatMap(([name, [sign, ...colors]]) => [
    [`host/tabs/${name}.png`, () => tab(sign, colors)],
    [`host/tabs/${name}_off.png`, () => tab(sign, ['#A9A6B5', '#8F8C9C'])],
  ]),
)
