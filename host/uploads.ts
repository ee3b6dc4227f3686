import type { IncomingMessage, ServerResponse } from 'node:http'

export const uploadPath = '/host/upload'
const largest = 50_000_000
const kept = new Map<string, { type: string; data: Buffer }>()

/** POST keeps a picture, a clip or a sound until the server ends, and answers with its path; GET gives it back. */
export async function takeUpload(
  url: URL,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (request.method !== 'POST') {
    const file = kept.get(url.pathname)
    response.writeHead(file ? 200 : 404, file ? { 'Content-Type': file.type } : {})
    response.end(file?.data)
    return
  }
  const type = /^(image|video|audio)\/[\w.+-]+/.exec(request.headers['content-type'] ?? '')?.[0]
  const pieces: Buffer[] = []
  let size = 0
  for await (const piece of request) {
    size += piece.length
    if (size <= largest) pieces.push(piece)
  }
  // A drawing with scripts would run with this page's rights.
  if (!type || type.includes('svg') || size > largest) {
    response.writeHead(415).end()
    return
  }
  const path = `${uploadPath}/${kept.size + 1}`
  kept.set(path, { type, data: Buffer.concat(pieces) })
  response.end(path.slice(1))
}
