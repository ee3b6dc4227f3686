// The scripts that the built client loads before its first page: they decide how soon the app is there.
import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'

export const BUDGET = 115
const IMPORT = /(?:\bfrom|\bimport)\s*["'](\.[^"']+\.js)["']/g

/** Kilobytes of these files of the built client, each compressed by itself. */
export function compressedSize(files) {
  const bytes = [...files].map(file => gzipSync(readFileSync(join('dist', file))).length)
  return bytes.reduce((sum, size) => sum + size, 0) / 1000
}

export function entryScripts() {
  const page = readFileSync('dist/client.html', 'utf8')
  const found = new Set([...page.matchAll(/(?:src|href)="\.\/([^"]+\.js)"/g)].map(match => match[1]))
  // A set also gives what is added while it is read.
  for (const file of found) {
    const code = readFileSync(join('dist', file), 'utf8')
    for (const [, path] of code.matchAll(IMPORT)) found.add(join(dirname(file), path))
  }
  if (found.size === 0) throw new Error('The built client loads no scripts')
  return found
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const size = compressedSize(entryScripts())
  console.log(`Scripts of client.html: ${size.toFixed(1)} kB gzip, at most ${BUDGET}`)
  process.exit(size <= BUDGET ? 0 : 1)
}
