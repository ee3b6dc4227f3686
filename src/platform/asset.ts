import { deferred, pause } from './deferred'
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
export async function fetchFile(url: string, headers: Record<string, string> = {}): Promise<Response> {
  if (tooLarge.has(url)) throw new Error(TOO_LARGE)
  const response = (await download(url, headers)) ?? (await loadByHost(assetUrl(url)))
  if (!response.ok && response.status !== 304) throw new Error(`Status ${response.status}`)
  return response
}

/** Null where the browser gets nothing. It counts the bytes itself here; those of a `fetch` would all pass through the app. */
async function download(url: string, headers: Record<string, string>): Promise<Response | null> {
  const request = new XMLHttpRequest()
  const ended = deferred<boolean>()
  request.open('GET', assetUrl(url))
  request.responseType = 'blob'
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
  request.onload = () => ended.resolve(true)
  // An error is one end of several: browsers tell what took too long, and what they gave up, by other names.
  request.onloadend = () => ended.resolve(false)
  request.onprogress = ({ loaded, total }) => {
    if (Math.max(loaded, total) <= MOST.bytes) return
    tooLarge.add(url)
    ended.reject(new Error(TOO_LARGE))
    request.abort()
  }
  request.send()
  if (!(await ended.promise)) return null
  const { status, response } = request
  const answered = [...request.getAllResponseHeaders().matchAll(/^(.+?): (.*)$/gm)]
  return new Response(status === 304 ? null : response, {
    // What a host gives out of its own folder may have none.
    status: status || 200,
    headers: answered.map(([, name = '', value = '']): [string, string] => [name, value]),
  })
}

const hostFiles = new MethodChannel('lvlive.resources')
/** A host that does not know the question may never answer it. */
const HOST_TIME = 30_000

/** So many letters are read at a time, which no phone takes long for. */
const STEP = 1_000_000

/** File servers that were made for apps let no web page read what they have. */
async function loadByHost(url: string): Promise<Response> {
  const loading = /^https?:/.test(url) && hostFiles.invoke('load', { url }).catch(() => null)
  const answer = (await Promise.race([loading, pause(HOST_TIME)])) as { data?: unknown } | undefined | null
  if (typeof answer?.data !== 'string') throw new Error('It cannot be loaded')
  const parts: Uint8Array[] = []
  let text = ''
  for (let start = 0; start < answer.data.length; start += STEP) {
    await pause(0)
    // Some hosts write lines. Four letters make three bytes.
    text += answer.data.slice(start, start + STEP).replace(/\s+/g, '')
    const whole = start + STEP < answer.data.length ? text.length - (text.length % 4) : text.length
    const letters = atob(text.slice(0, whole))
    const part = new Uint8Array(letters.length)
    for (let place = 0; place < part.length; place++) part[place] = letters.charCodeAt(place)
    parts.push(part)
    text = text.slice(whole)
  }
  return new Response(new Blob(parts as BlobPart[]))
}
