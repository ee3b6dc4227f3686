type TakeCanvas = (id: number, canvas: OffscreenCanvas | null) => void

/** The client's canvases, by the id under which the host draws. */
export class Textures {
  #canvases = new Map<number, OffscreenCanvas>()
  #takers = new Map<number, TakeCanvas>()
  /** From 0, as some native hosts count. */
  #nextId = 0

  /** `take` is given to a picture that is drawn elsewhere: it gets each canvas, and null when there is none. */
  newId(take?: TakeCanvas): number {
    const id = this.#nextId++
    if (take) this.#takers.set(id, take)
    return id
  }

  place(id: number, canvas: OffscreenCanvas | undefined, shown: boolean): void {
    const take = this.#takers.get(id)
    if (take) take(id, (shown && canvas) || null)
    else if (!shown) this.#canvases.delete(id)
    else if (canvas) this.#canvases.set(id, canvas)
  }

  /** None while the client shows no view for it. */
  canvas(id: number): OffscreenCanvas | undefined {
    return this.#canvases.get(id)
  }

  /** The client may still show the picture for a moment. */
  release(id: number): void {
    this.#takers.get(id)?.(id, null)
    this.#takers.delete(id)
  }
}
