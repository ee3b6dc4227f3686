import { MOST } from '../limits'
import { logErrorOnce } from '../log'
import { pictureDecoder } from './svga_decoder'
import type { PackedPicture, SvgaFile, SvgaMovie } from './svga_file'
import { momentsOf } from './svga_frames'

/** So many pixels are opened at a time, or a little more: two pictures that fill a phone's screen. */
const TOGETHER = 1_500_000

/** Where somebody who shows a movie is. */
interface Place {
  shown: number
  due: number
}

/** A movie in use. */
export interface OpenMovie {
  movie: SvgaMovie
  /**
   * Gives the moment to show when this one is due: one before it where a phone has not opened its pictures in time. Fails
   * when no more can be opened.
   */
  reach(due: number): number
  /** Once. */
  release(): void
}

/**
 * Opens the pictures of a movie before they are seen, as many as a phone has room for, and closes them after it. Few
 * movies have more: the others keep theirs.
 */
export class SvgaPictures {
  readonly #movie: SvgaMovie
  /** Those that are seen. */
  readonly #files = new Map<string, PackedPicture>()
  /** And at which moments. */
  readonly #seen: string[][] = []
  readonly #places = new Set<Place>()
  #opening: Promise<boolean> | null = null
  #error: unknown = null

  constructor(file: SvgaFile) {
    this.#movie = { ...file, pictures: new Map() }
    for (const sprite of file.sprites) {
      const { key } = sprite
      const picture = file.pictures.get(key)
      if (!picture) continue
      for (const moment of momentsOf(sprite)) {
        this.#files.set(key, picture)
        this.#seen[moment] ??= []
        this.#seen[moment].push(key)
      }
    }
  }

  /** For one more who shows the movie, from its start on. */
  async open(): Promise<OpenMovie> {
    const place = { shown: 0, due: 0 }
    this.#places.add(place)
    const release = () => {
      this.#places.delete(place)
      this.#closeUnless(() => this.#places.size > 0)
    }
    try {
      // Where others show it, too, some picture may always be missing.
      for (let most = this.#files.size; most > 0 && (await this.#openNext()); most--);
      if (!this.#isOpen(0)) throw new Error('It has too many pixels')
      const opened = [...this.#movie.pictures.values()]
      if (opened.length > 0 && !opened.some(Boolean)) throw new Error('Its pictures are broken')
    } catch (error) {
      release()
      throw error
    }
    return { movie: this.#movie, reach: due => this.#reach(place, due), release }
  }

  #reach(place: Place, due: number): number {
    if (this.#error) throw this.#error
    let moment = due
    while (moment !== place.shown && !this.#isOpen(moment)) moment = (moment || this.#movie.frames) - 1
    Object.assign(place, { shown: moment, due })
    if (this.#movie.pictures.size < this.#files.size) {
      this.#openNext().catch(error => {
        this.#error = error
      })
    }
    return moment
  }

  #isOpen(moment: number): boolean {
    return (this.#seen[moment] ?? []).every(key => this.#movie.pictures.has(key))
  }

  /** False when no picture is missing. */
  #openNext(): Promise<boolean> {
    this.#opening ??= this.#openMissing().finally(() => {
      this.#opening = null
    })
    return this.#opening
  }

  async #openMissing(): Promise<boolean> {
    const { pictures } = this.#movie
    const soon = this.#seenSoon()
    this.#closeUnless(key => soon.has(key))
    const [keys, files]: [string[], Blob[]] = [[], []]
    let pixels = 0
    for (const [key, picture] of soon) {
      if (pictures.has(key) || pixels >= TOGETHER) continue
      pixels += picture.pixels
      keys.push(key)
      files.push(picture.file)
    }
    if (keys.length === 0) return false
    const opened = await pictureDecoder.decode(files)
    if (opened.includes(null)) logErrorOnce('lorvan == a movie has a broken picture')
    for (const [index, picture] of opened.entries()) pictures.set(keys[index] ?? '', picture)
    this.#closeUnless(() => this.#places.size > 0)
    return true
  }

  #closeUnless(stays: (key: string) => boolean): void {
    const { pictures } = this.#movie
    for (const [key, picture] of pictures) {
      if (stays(key)) continue
      picture?.close()
      pictures.delete(key)
    }
  }

  /** In the order in which they are seen, as many as a phone has room for. */
  #seenSoon(): Map<string, PackedPicture> {
    const soon = new Map<string, PackedPicture>()
    let pixels = 0
    for (const key of this.#seenNext()) {
      const picture = this.#files.get(key)
      if (!picture || soon.has(key)) continue
      pixels += picture.pixels
      if (pixels > MOST.open) break
      soon.set(key, picture)
    }
    return soon
  }

  *#seenNext(): Iterable<string> {
    const [{ frames }, places] = [this.#movie, [...this.#places]]
    // What is shown may have to be drawn again.
    for (const { due, shown } of places) yield* [...(this.#seen[due] ?? []), ...(this.#seen[shown] ?? [])]
    for (let ahead = 1; ahead < frames; ahead++)
      for (const { due } of places) yield* this.#seen[(due + ahead) % frames] ?? []
  }
}
