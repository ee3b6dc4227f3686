import type { TexturePlace } from '../../src/platform/host/host_port'
import { element } from './element'

/** Shows the client's pictures as a native host does: beneath its page, where that leaves them a place. */
export class PicturesBeneath {
  readonly element = element('div', { className: 'beneath', ariaHidden: 'true' })
  #pictures = new Map<number, HTMLCanvasElement>()

  /** Gives the canvas of a picture that was not shown before. */
  place(id: number, place: TexturePlace | null): OffscreenCanvas | undefined {
    const known = this.#pictures.get(id)
    if (!place) {
      known?.parentElement?.remove()
      this.#pictures.delete(id)
      return
    }
    const canvas = known ?? element('canvas')
    const clip = canvas.parentElement ?? this.element.appendChild(element('div', {}, canvas))
    const { clip: seen, fit } = place
    clip.style.cssText = `z-index: ${id}; ${styleOf(seen)}`
    canvas.style.cssText = `object-fit: ${fit}; ${styleOf({ ...place, left: place.left - seen.left, top: place.top - seen.top })}`
    this.#pictures.set(id, canvas)
    return known ? undefined : canvas.transferControlToOffscreen()
  }

  clear(): void {
    this.element.replaceChildren()
    this.#pictures.clear()
  }
}

const styleOf = ({ left, top, width, height }: TexturePlace['clip']) =>
  `left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`
