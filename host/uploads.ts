import { createHash } from 'node:crypto'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileTypes } from './file_types.ts'

export const uploadPath = '/host/upload'
const largest = 50_000_000
/** Outlives the server: profiles that show an upload do so, too. */
const folder = join(tmpdir(), 'stand-in-host-uploads')

/** POST keeps a picture, a film or a sound and answers with its path; GET gives it back. */
export async function takeUpload(
  url: URL,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (request.method !== 'POST') {
    const [, name = '', end = ''] = /\/(\w+\.(\w+))$/.exec(url.pathname) ?? []
    const file = name && (await readFile(join(folder, name)).catch(() => null))
    response.writeHead(file ? 200 : 404, file ? { 'Content-Type': fileTypes[end] } : {})
    response.end(file || undefined)
    return
  }
  const type = request.headers['content-type']?.split(';')[0]
  // A drawing with scripts would run with this page's rights.
  const end = Object.keys(fileTypes).find(one => fileTypes[one] === type && one !== 'svg')
  const pieces: Buffer[] = []
  let size = 0
  for await (const piece of request) {
    size += piece.length
    if (size <= largest) pieces.push(piece)
  }
  if (!end || size > largest) {
    response.writeHead(415).end()
    return
  }
  const data = Buffer.concat(pieces)
  const name = `${createHash('sha256').update(data).digest('hex').slice(0, 24)}.${end}`
  await mkdir(folder, { recursive: true })
  await writeFile(join(folder, name), data)
  response.end(`${uploadPath.slice(1)}/${name}`)
}
