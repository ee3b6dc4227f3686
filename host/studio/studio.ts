import type { Look } from './look'
import type { Gesture, StudioOrder, StudioReport } from './messages'

/** The size that the streams are said to have. They are drawn smaller, in the same shape. */
export const streamSize = { videoW: 720, videoH: 1280 }

/** Draws the live pictures. People are named by the number of their picture. */
export interface Studio {
  /** Makes ready what may be shown next. */
  warm(person: number): void
  /** Completes with the first picture that the client shows; never when it is stopped before. */
  start(id: number, person: number): Promise<void>
  stop(id: number): void
  /** The place of this picture: null when the client shows it no more. */
  place(id: number, canvas: OffscreenCanvas | null): void
  gesture(person: number, gesture: Gesture): void
  /** What is done to a camera's picture. */
  look(id: number, look: Look): void
  describe(id: number): Promise<string>
}

/** The studio in its worker: the page's own thread only hands over canvases. */
export class WorkerStudio implements Studio {
  readonly #worker = new Worker(new URL('./studio_worker.ts', import.meta.url), { type: 'module' })
  #started = new Map<number, () => void>()
  #asked = new Map<number, (text: string) => void>()

  /** `site` is the address under which the pictures lie. */
  constructor(site: string) {
    this.#order({ t: 'open', folder: site })
    this.#worker.onmessage = ({ data }: MessageEvent<StudioReport>) => {
      if (data.t === 'firstFrame') this.#started.get(data.id)?.()
      else this.#asked.get(data.id)?.(data.text)
    }
  }

  warm(person: number): void {
    this.#order({ t: 'warm', person })
  }

  start(id: number, person: number): Promise<void> {
    this.#order({ t: 'start', id, person })
    return new Promise(done => this.#started.set(id, done))
  }

  stop(id: number): void {
    this.#started.delete(id)
    this.#order({ t: 'stop', id })
  }

  place(id: number, canvas: OffscreenCanvas | null): void {
    this.#order({ t: 'canvas', id, canvas }, canvas ? [canvas] : [])
  }

  gesture(person: number, gesture: Gesture): void {
    this.#order({ t: 'gesture', person, gesture })
  }

  look(id: number, look: Look): void {
    this.#order({ t: 'look', id, look })
  }

  describe(id: number): Promise<string> {
    this.#order({ t: 'ask', id })
    return new Promise(done => this.#asked.set(id, done))
  }

  #order(order: StudioOrder, canvases: Transferable[] = []): void {
    this.#worker.postMessage(order, canvases)
  }
}
