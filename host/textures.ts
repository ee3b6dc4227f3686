/** What draws a picture. */
interface Painter {
  /** Gets each canvas of a picture that is drawn elsewhere, and null when there is none. */
  place?(id: number, canvas: OffscreenCanvas | null): void
  stop(id: number): void
}

/** The client's pictures, by the id under which the host draws. */
export class Textures {
  #canvases = new Map<number, OffscreenCanvas>()
  #painters = new Map<number, Painter>()
  /** From 0, as some native hosts count. */
  #nextId = 0

  newId(painter: Painter): number {
    const id = this.#nextId++
    this.#painters.set(id, painter)
    return id
  }

  place(id: number, canvas: OffscreenCanvas | undefined, shown: boolean): void {
    const painter = this.#painters.get(id)
    if (painter?.place) painter.place(id, (shown && canvas) || null)
    else if (!shown) this.#canvases.delete(id)
    else if (canvas) this.#canvases.set(id, canvas)
  }

  /** None while the client shows no view for it. */
  canvas(id: number): OffscreenCanvas | undefined {
    return this.#canvases.get(id)
  }

  /** The client may still show the picture for a moment. */
  release(id: number): void {
    const painter = this.#painters.get(id)
    this.#painters.delete(id)
    painter?.stop(id)
    painter?.place?.(id, null)
  }

  releaseAll(): void {
    for (const id of this.#painters.keys()) this.release(id)
    this.#canvases.clear()
  }
}
