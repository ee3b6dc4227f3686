import { pause } from './deferred'
import { MethodChannel } from './host/method_channel'
import { MOST } from './limits'
import { logErrorOnce } from './log'

/**
 * The address of a file of the app ("/assets/svga/like.svga"), whichever folder the host loads the client from.
 * Full addresses stay as they are.
 */
export function assetUrl(path: string): string {
  return new URL(path.replace(/^\/(?=assets\/)/, ''), document.baseURI).href
}

const TOO_LARGE = 'It has too many bytes'
const tooLarge = new Set<string>()

/** Logs a file that is missing or cannot be shown, once in the app's run. */
export function logBrokenFile(url: string, error: unknown): void {
  // A browser only says that a download has ended.
  logErrorOnce(`lorvan == cannot show ${url}: ${tooLarge.has(url) ? TOO_LARGE : error}`)
}

/**
 * Fails for a missing file too. A 304 comes only to those who ask for it. The download of too large a file ends, and
 * does not begin again before the next start.
 */
export async function fetchFile(url: string, options?: RequestInit): Promise<Response> {
  if (tooLarge.has(url)) throw new Error(TOO_LARGE)
  const response = await fetch(assetUrl(url), options).catch(error => loadByHost(url, error))
  if (!response.ok && response.status !== 304) throw new Error(`Status ${response.status}`)
  const announced = Number(response.headers.get('Content-Length'))
  let size = 0
  const limited = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, file) {
      size += part.length
      if (Math.max(size, announced) > MOST.bytes) {
        tooLarge.add(url)
        throw new Error(TOO_LARGE)
      }
      file.enqueue(part)
    },
  })
  return response.body ? new Response(response.body.pipeThrough(limited), response) : response
}

const hostFiles = new MethodChannel('lvlive.resources')
/** A host that does not know the question may never answer it. */
const HOST_TIME = 30_000

/** File servers that were made for apps let no web page read what they have. `error` is why the client could not. */
async function loadByHost(url: string, error: unknown): Promise<Response> {
  if (!/^https?:/.test(url)) throw error
  const loading = hostFiles.invoke('load', { url }).catch(() => null)
  const answer = (await Promise.race([loading, pause(HOST_TIME)])) as { data?: unknown } | undefined | null
  if (typeof answer?.data !== 'string') throw error
  const letters = atob(answer.data)
  const bytes = new Uint8Array(letters.length)
  for (let place = 0; place < bytes.length; place++) bytes[place] = letters.charCodeAt(place)
  return new Response(bytes)
}
