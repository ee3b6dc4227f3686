import { createHash } from 'node:crypto'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buffer } from 'node:stream/consumers'
import { fileTypes } from './file_types.ts'

export const uploadPath = '/host/upload'
const largest = 50_000_000
/** Outlives the server: profiles that show an upload do so, too. */
const folder = join(tmpdir(), 'stand-in-host-uploads')

/**
 * POST keeps a picture, a film or a sound and answers with its path; GET gives it back. Other websites, which can reach
 * this machine from its browser, leave nothing here.
 */
export async function takeUpload(
  url: URL,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (request.method !== 'POST') {
    const [, name = '', end = ''] = /\/(\w+\.(\w+))$/.exec(url.pathname) ?? []
    const file = name && (await readFile(join(folder, name)).catch(() => null))
    if (!file) return void response.writeHead(404).end()
    // An iPhone asks for a film in parts.
    const [part, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
    const bytes = part ? file.subarray(Number(from), to ? Number(to) + 1 : undefined) : file
    const last = Number(from) + bytes.length - 1
    response.writeHead(part ? 206 : 200, {
      'Content-Type': fileTypes[end],
      'Accept-Ranges': 'bytes',
      ...(part && { 'Content-Range': `bytes ${from}-${last}/${file.length}` }),
    })
    response.end(bytes)
    return
  }
  const { origin, host, 'content-type': type = '', 'content-length': size } = request.headers
  // A drawing with scripts would run with this page's rights.
  const end = Object.keys(fileTypes).find(one => fileTypes[one] === type.split(';')[0] && one !== 'svg')
  const isOwn = !origin || origin.endsWith(`//${host}`)
  if (!end || !isOwn || !(Number(size) <= largest)) {
    response.writeHead(isOwn ? 415 : 403).end()
    return
  }
  const data = await buffer(request)
  const name = `${createHash('sha256').update(data).digest('hex').slice(0, 24)}.${end}`
  await mkdir(folder, { recursive: true })
  await writeFile(join(folder, name), data)
  response.end(`${uploadPath.slice(1)}/${name}`)
}
