/** The client's canvases, by the id under which the host draws. */
export class Textures {
  #canvases = new Map<number, OffscreenCanvas>()
  #nextId = 1

  newId(): number {
    return this.#nextId++
  }

  place(id: number, canvas: OffscreenCanvas | undefined, shown: boolean): void {
    if (!shown) this.#canvases.delete(id)
    else if (canvas) this.#canvases.set(id, canvas)
  }

  /** None while the client shows no view for it. */
  canvas(id: number): OffscreenCanvas | undefined {
    return this.#canvases.get(id)
  }
}
