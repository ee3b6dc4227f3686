import { frameLoop } from '../movies/frame_loop'
import { boxOf, cornersOf, fitted, type Hole, overlap, pathAround } from './boxes'
import { hostPort, type PictureFit, type TexturePlace } from './host_port'

export interface PictureShape {
  fit: PictureFit
  /** The picture's height divided by its width, where it is known. */
  aspect?: number
}

interface HostWindow {
  view: HTMLElement
  shape: () => PictureShape
  /** The view and all around it that cuts it off, with the radius of its corners. */
  frames: { element: HTMLElement; radius: number }[]
  /** As the host knows it. */
  place: TexturePlace | null
  hole: Hole | null
}

/**
 * Shows pictures that the host draws beneath the page: tells it their places, as they scroll, move and are covered, and
 * opens the grounds above them. A ground is an element with `data-ground` that comes before the view; what contains the
 * view has no colour of its own.
 */
export class HostWindows {
  #windows = new Map<number, HostWindow>()
  #cuts = new WeakMap<HTMLElement, string>()
  #leaveLoop = () => {}

  constructor() {
    // Seen until the first page had come, and covered since.
    for (const root of [document.documentElement, document.body]) root.style.background = 'none'
  }

  /** Shows the picture in the place of this view, and of none before. The function given back ends that. */
  open(id: number, view: HTMLElement, shape: () => PictureShape): () => void {
    if (this.#windows.size === 0) this.#leaveLoop = frameLoop.run(() => this.#follow())
    const window = { view, shape, frames: framesOf(view), place: null, hole: null }
    this.#windows.set(id, window)
    return () => {
      if (this.#windows.get(id) !== window) return
      this.#windows.delete(id)
      if (this.#windows.size > 0) return
      this.#leaveLoop()
      this.#follow()
    }
  }

  #follow(): void {
    for (const [id, window] of this.#windows) {
      const { place } = window
      look(window)
      if (JSON.stringify(place) !== JSON.stringify(window.place)) hostPort.placeTexture(id, window.place)
    }
    const grounds = [...document.querySelectorAll<HTMLElement>('[data-ground]')]
    // All is measured before anything changes, so that the page is laid out once.
    const cuts = grounds.map(ground => this.#cutOf(ground))
    for (const [index, ground] of grounds.entries()) {
      const cut = cuts[index] ?? ''
      if (cut !== (this.#cuts.get(ground) ?? '')) ground.style.clipPath = cut
      this.#cuts.set(ground, cut)
    }
  }

  #cutOf(ground: HTMLElement): string {
    const holes = [...this.#windows.values()].flatMap(({ view, hole }) =>
      hole && ground.compareDocumentPosition(view) === Node.DOCUMENT_POSITION_FOLLOWING ? [hole] : [],
    )
    return holes.length > 0 ? pathAround(holes, ground.getBoundingClientRect()) : ''
  }
}

function framesOf(view: HTMLElement): HostWindow['frames'] {
  const frames: HostWindow['frames'] = []
  for (let element: HTMLElement | null = view; element; element = element.parentElement) {
    const { overflow, borderTopLeftRadius } = getComputedStyle(element)
    if (overflow !== 'visible') frames.push({ element, radius: Number.parseFloat(borderTopLeftRadius) })
  }
  return frames
}

/** Measures where the picture lies now, and what can be seen of it. */
function look(window: HostWindow): void {
  const { view, frames } = window
  const { fit, aspect } = window.shape()
  Object.assign(window, { place: null, hole: null })
  // So is all that lies on a covered page.
  if (getComputedStyle(view).visibility === 'hidden') return
  const box = boxOf(view)
  const place = fit === 'contain' && aspect ? fitted(box, aspect) : box
  const clip = frames.reduce((rest, { element }) => overlap(rest, boxOf(element)), place)
  if (clip.width === 0 || clip.height === 0) return
  const round = frames.find(({ radius }) => radius > 0)
  const corners = round ? cornersOf(clip, boxOf(round.element), round.radius) : ([0, 0, 0, 0] as const)
  Object.assign(window, { place: { ...place, fit, clip }, hole: { box: clip, corners } })
}
