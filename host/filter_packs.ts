import { strToU8, zipSync } from 'fflate'

/** The looks for one's own camera: their names and colours. */
export const filters = [
  ['sunny', '暖阳', '#ff9a3c'],
  ['peach', '蜜桃', '#ff6f91'],
  ['mint', '薄荷', '#3ccfb0'],
  ['sea', '深海', '#2f6bff'],
  ['film', '胶片', '#8a6a3a'],
  ['night', '夜色', '#5b2fa8'],
] as const

/** "broken" is no archive at all, and "hostile" wants to write where it may not. */
export function filterPack(name: string): Uint8Array | null {
  if (name === 'broken') return strToU8('not an archive')
  const tint = filters.find(([one]) => one === name)?.[2]
  const look = strToU8(JSON.stringify({ tint: tint ?? '#000000' }))
  if (name === 'hostile') return zipSync({ '../../hostile.json': look, '/etc/hostile.json': look })
  return tint ? zipSync({ [name]: { 'look.json': look } }) : null
}
