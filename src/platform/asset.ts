import { nativeLogError } from './log'

/**
 * The address of a file of the app ("/assets/svga/like.svga"), whichever folder the host loads the client from.
 * Full addresses stay as they are.
 */
export function assetUrl(path: string): string {
  return new URL(path.replace(/^\/(?=assets\/)/, ''), document.baseURI).href
}

const broken = new Set<string>()

/** Logs a file that is missing or cannot be shown, once in the app's run. */
export function logBrokenFile(url: string, error: unknown): void {
  if (broken.has(url)) return
  broken.add(url)
  nativeLogError(`lorvan == cannot show ${url}: ${error}`)
}

/** Fails for a missing file too. A 304 comes only to those who ask for it. */
export async function fetchFile(url: string, options?: RequestInit): Promise<Response> {
  const response = await fetch(assetUrl(url), options)
  if (!response.ok && response.status !== 304) throw new Error(`Status ${response.status}`)
  return response
}
