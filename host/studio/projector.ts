import type { FilmOrder, FilmReport } from './film_messages'

interface Playing {
  started: () => void
  failed: (reason: Error) => void
  onFirstFrame?: () => void
  onEnd: () => void
}

interface FilmWish extends Pick<Playing, 'onFirstFrame' | 'onEnd'> {
  /** Its file is named like the film. */
  address: string
  /** Addresses of the portraits that play in it. */
  sender?: string
  receiver?: string
}

/** Shows the films of gifts, which are drawn in a worker of their own. */
export class Projector {
  readonly #site: string
  #worker: Worker | null = null
  #playing = new Map<number, Playing>()

  /** `site` is the address under which the pictures lie. */
  constructor(site: string) {
    this.#site = site
  }

  /** Plays once, as soon as the client shows the picture of this id. Fails when there is no such film. */
  play(id: number, { address, sender = '', receiver = '', onFirstFrame, onEnd }: FilmWish): Promise<void> {
    return new Promise((started, failed) => {
      this.#playing.set(id, { started, failed, onFirstFrame, onEnd })
      const film = /([\w-]+)\.\w+$/.exec(address)?.[1] ?? ''
      this.#order({ t: 'play', id, film, faces: [sender, receiver] })
    })
  }

  stop(id: number): void {
    this.#playing.delete(id)
    this.#order({ t: 'stop', id })
  }

  /** The place of this picture: null when the client shows it no more. */
  place(id: number, canvas: OffscreenCanvas | null): void {
    this.#order({ t: 'canvas', id, canvas }, canvas ? [canvas] : [])
  }

  #order(order: FilmOrder, canvases: Transferable[] = []): void {
    this.#worker ??= this.#open()
    this.#worker.postMessage(order, canvases)
  }

  #open(): Worker {
    const worker = new Worker(new URL('./film_worker.ts', import.meta.url), { type: 'module' })
    worker.postMessage({ t: 'open', folder: this.#site } satisfies FilmOrder)
    worker.onmessage = ({ data }: MessageEvent<FilmReport>) => {
      const playing = this.#playing.get(data.id)
      if (data.t === 'started') playing?.started()
      else if (data.t === 'firstFrame') playing?.onFirstFrame?.()
      else if (data.t === 'ended') playing?.onEnd()
      else playing?.failed(new Error(data.reason))
    }
    return worker
  }
}
