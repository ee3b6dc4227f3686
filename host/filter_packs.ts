import { strToU8, zipSync } from 'fflate'
import filters from './filters.json' with { type: 'json' }

/** "broken" is no archive at all, and "hostile" wants to write where it may not. */
export function filterPack(name: string): Uint8Array | null {
  if (name === 'broken') return strToU8('not an archive')
  const tint = filters.find(({ file }) => file === name)?.tint
  const look = strToU8(JSON.stringify({ tint: tint ?? '#000000' }))
  if (name === 'hostile') return zipSync({ '../../hostile.json': look, '/etc/hostile.json': look })
  return tint ? zipSync({ [name]: { 'look.json': look } }) : null
}
