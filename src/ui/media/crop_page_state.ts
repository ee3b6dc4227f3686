import { observableRef } from 'mobx'
import { type PageContext, PageState } from '../../platform/page_state'
import { ScreenMetrics } from '../screen_metrics'
import { type Placing, type Size, Zoom } from './zoom'

/** What the frame leaves free: at its sides, and for the buttons and their like above. */
const SIDE = 16
const BAR = 64
/** Of the JPEG. */
const QUALITY = 0.9

/** The largest frame of a shape that fits into a space. */
export function frameIn(space: Size, shape: Size): Size {
  const factor = Math.min(space.width / shape.width, space.height / shape.height)
  return { width: shape.width * factor, height: shape.height * factor }
}

/** The size at which a picture just fills a frame. */
export function coverSize(picture: Size, frame: Size): Size {
  const factor = Math.max(frame.width / picture.width, frame.height / picture.height)
  return { width: picture.width * factor, height: picture.height * factor }
}

/** The part of a picture, in its own pixels, that is seen in the frame. */
export function areaInFrame(picture: Size, frame: Size, { scale, x, y }: Placing) {
  const factor = (coverSize(picture, frame).width / picture.width) * scale
  const [width, height] = [frame.width / factor, frame.height / factor]
  return {
    left: picture.width / 2 - x / factor - width / 2,
    top: picture.height / 2 - y / factor - height / 2,
    width,
    height,
  }
}

/** Lets the user choose the part of a picture that is kept. */
export class CropPageState extends PageState {
  /** The picture's own size; null until it has been opened. */
  @observableRef accessor size: Size | null = null
  readonly frame: Size
  readonly zoom: Zoom
  #picture: HTMLImageElement | null = null

  constructor(
    parent: PageState | PageContext,
    /** The largest size of the result, in pixels; it gives its shape, too. */
    readonly largest: Size,
    /** Gets the result as the address of its data; an empty one for a picture that cannot be read. */
    readonly onDone: (dataUrl: string) => void,
  ) {
    super(parent)
    const { windowWidth, windowHeight, topInset, bottomInset } = ScreenMetrics
    this.frame = frameIn(
      { width: windowWidth - 2 * SIDE, height: windowHeight - 2 * (BAR + Math.max(topInset, bottomInset)) },
      largest,
    )
    this.zoom = new Zoom({ max: 5, measure: () => ({ content: this.shown, frame: this.frame }) })
  }

  /** The picture on the screen before it is enlarged. */
  get shown(): Size {
    return this.size ? coverSize(this.size, this.frame) : this.frame
  }

  readonly open = (picture: HTMLImageElement): void => {
    this.#picture = picture
    this.size = { width: picture.naturalWidth, height: picture.naturalHeight }
  }

  readonly fail = (): void => this.onDone('')

  readonly finish = (): void => {
    if (this.#picture && this.size) this.onDone(this.#draw(this.#picture, this.size))
  }

  #draw(picture: HTMLImageElement, size: Size): string {
    const { left, top, width, height } = areaInFrame(size, this.frame, this.zoom.placing)
    const canvas = document.createElement('canvas')
    // A small picture stays small.
    const factor = Math.min(1, this.largest.width / width)
    canvas.width = Math.max(1, Math.round(width * factor))
    canvas.height = Math.max(1, Math.round(height * factor))
    const pen = canvas.getContext('2d')
    if (!pen) return ''
    // What is clear in a PNG would turn black.
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(picture, left, top, width, height, 0, 0, canvas.width, canvas.height)
    try {
      return canvas.toDataURL('image/jpeg', QUALITY)
    } catch {
      // The host gave an address whose pictures the page may show but not read.
      return ''
    }
  }
}
