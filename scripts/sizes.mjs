// The scripts that the built client loads before its first page: they decide how soon the app is there.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'

export const BUDGET = 115
export const ROOM_BUDGET = 200
const IMPORT = /(?:\bfrom|\bimport)\s*["'](\.[^"']+\.js)["']/g

/** Kilobytes of these files of the built client, each compressed by itself. */
export function compressedSize(files) {
  const bytes = [...files].map(file => gzipSync(readFileSync(join('dist', file))).length)
  return bytes.reduce((sum, size) => sum + size, 0) / 1000
}

/** These files with all that they import. */
function withImports(files) {
  const found = new Set(files)
  // A set also gives what is added while it is read.
  for (const file of found) {
    const code = readFileSync(join('dist', file), 'utf8')
    for (const [, path] of code.matchAll(IMPORT)) found.add(join(dirname(file), path))
  }
  return found
}

export function entryScripts() {
  const page = readFileSync('dist/client.html', 'utf8')
  const files = [...page.matchAll(/(?:src|href)="\.\/([^"]+\.js)"/g)].map(match => match[1])
  if (files.length === 0) throw new Error('The built client loads no scripts')
  return withImports(files)
}

/** All that the first room needs to be seen, without what is fetched ahead for later. */
export function scriptsUntilRoom() {
  const all = readdirSync('dist/app')
  const files = ['app_initializer', 'home_tab_scope', 'svga_worker', 'room_root_page'].map(name => {
    const file = all.find(file => file.startsWith(`${name}-`) && file.endsWith('.js'))
    if (!file) throw new Error(`The built client has no ${name}`)
    return `app/${file}`
  })
  return withImports([...entryScripts(), ...files])
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const sizes = [
    ['Scripts of client.html', compressedSize(entryScripts()), BUDGET],
    ['Scripts until the first room is seen', compressedSize(scriptsUntilRoom()), ROOM_BUDGET],
  ]
  for (const [what, size, most] of sizes) console.log(`${what}: ${size.toFixed(1)} kB gzip, at most ${most}`)
  process.exit(sizes.every(([, size, most]) => size <= most) ? 0 : 1)
}
