import { deferred } from '../deferred'
import type { SvgaFile } from './svga_file'

/** A decoder that does not answer is given up after this time, in milliseconds. A slow phone takes seconds for 12 MB. */
const PATIENCE = 30_000

/** A worker without work ends after this time: until then a browser keeps the files that it was given. */
const REST = 3000

/** Works beside the app, on one thing at a time, so that the memory of a phone holds it. */
class SvgaDecoder<Given, Made> {
  #worker: Worker | null = null
  #last: Promise<unknown> = Promise.resolve()
  #rest: ReturnType<typeof setTimeout> | undefined

  decode(given: Given): Promise<Made> {
    const made = this.#last.then(() => this.#decodeNow(given))
    const forget = () => {}
    this.#last = made.then(forget, forget)
    return made
  }

  async #decodeNow(given: Given): Promise<Made> {
    clearTimeout(this.#rest)
    this.#worker ??= new Worker(new URL('./svga_worker.ts', import.meta.url), { type: 'module' })
    const made = deferred<Made>()
    const giveUp = () => {
      this.#end()
      made.reject(new Error('The decoder does not answer'))
    }
    this.#worker.onerror = giveUp
    this.#worker.onmessage = ({ data }: MessageEvent<Made | string>) =>
      typeof data === 'string' ? made.reject(data) : made.resolve(data)
    const timer = setTimeout(giveUp, PATIENCE)
    this.#worker.postMessage(given)
    try {
      return await made.promise
    } finally {
      clearTimeout(timer)
      this.#rest = setTimeout(() => this.#end(), REST)
    }
  }

  #end(): void {
    this.#worker?.terminate()
    this.#worker = null
  }
}

/** Two, because the pictures of one movie are opened while the next one is read. */
export const movieDecoder = new SvgaDecoder<Blob, SvgaFile>()
export const pictureDecoder = new SvgaDecoder<Blob[], (ImageBitmap | null)[]>()
