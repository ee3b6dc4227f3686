import { assetUrl, fetchFile } from '../asset'
import { deferred } from '../deferred'
import type { SvgaMovie } from './svga_worker'

/** A decoder that does not answer is given up after this time, in milliseconds. */
const PATIENCE = 10_000

let decoder: Worker | null = null
let decoding: Promise<unknown> = Promise.resolve()

/** The decoder takes one file at a time, so that the memory of a phone holds what it works on. */
function decode(file: Blob): Promise<SvgaMovie> {
  const movie = decoding.then(() => decodeNow(file))
  decoding = movie.catch(() => {})
  return movie
}

async function decodeNow(file: Blob): Promise<SvgaMovie> {
  decoder ??= new Worker(new URL('./svga_worker.ts', import.meta.url), { type: 'module' })
  const movie = deferred<SvgaMovie>()
  const giveUp = () => {
    decoder?.terminate()
    decoder = null
    movie.reject(new Error('The decoder does not answer'))
  }
  decoder.onerror = giveUp
  decoder.onmessage = ({ data }: MessageEvent<SvgaMovie | string>) =>
    typeof data === 'string' ? movie.reject(data) : movie.resolve(data)
  const timer = setTimeout(giveUp, PATIENCE)
  decoder.postMessage(file)
  try {
    return await movie.promise
  } finally {
    clearTimeout(timer)
  }
}

function close(movie: SvgaMovie): void {
  for (const picture of movie.pictures.values()) picture.close()
}

/** A decoded movie in use. Whoever opened it releases it, once. */
export interface OpenMovie {
  movie: SvgaMovie
  release: () => void
}

const shared = new Map<string, { movie: Promise<SvgaMovie>; users: number }>()

/** Opens the movie of an address, decoded once for all who show it, or that of a file's bytes. */
export async function openMovie(source: string | Blob): Promise<OpenMovie> {
  if (typeof source !== 'string') {
    const movie = await decode(source)
    return { movie, release: () => close(movie) }
  }
  const key = assetUrl(source)
  const entry = shared.get(key) ?? {
    movie: fetchFile(key)
      .then(response => response.blob())
      .then(decode),
    users: 0,
  }
  shared.set(key, entry)
  entry.users++
  const release = () => {
    if (--entry.users > 0) return
    shared.delete(key)
    entry.movie.then(close, () => {})
  }
  try {
    return { movie: await entry.movie, release }
  } catch (error) {
    release()
    throw error
  }
}
