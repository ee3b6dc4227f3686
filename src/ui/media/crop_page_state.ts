import { observableRef } from 'mobx'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { ScreenMetrics } from '../screen_metrics'
import { containedSize, coveringSize, type Placing, type Size, Zoom } from './zoom'

/** What the frame leaves free: at its sides, and for the buttons and their like above. */
const SIDE = 16
const BAR = 64
/** Of the JPEG. */
const QUALITY = 0.9

/** The part of a picture, in its own pixels, that is seen in the frame. */
export function areaInFrame(picture: Size, frame: Size, { scale, x, y }: Placing) {
  const factor = (coveringSize(picture, frame).width / picture.width) * scale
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
    this.frame = containedSize(largest, {
      width: windowWidth - 2 * SIDE,
      height: windowHeight - 2 * (BAR + Math.max(topInset, bottomInset)),
    })
    this.zoom = new Zoom({ max: 5, measure: () => ({ content: this.shown, frame: this.frame }) })
  }

  protected override start(): void {
    this.stayWhile(() => true)
  }

  /** The picture on the screen before it is enlarged. */
  get shown(): Size {
    return this.size ? coveringSize(this.size, this.frame) : this.frame
  }

  readonly open = (picture: HTMLImageElement): void => {
    this.#picture = picture
    this.size = { width: picture.naturalWidth, height: picture.naturalHeight }
  }

  readonly fail = (): void => this.onDone('')

  readonly finish = (): void => {
    // Another finger may still pull it out of its frame.
    this.zoom.settle()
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
