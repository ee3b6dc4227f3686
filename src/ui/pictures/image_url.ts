import { windowMetrics } from '../../platform/host/window_metrics'

/** Where pictures are scaled when the host names no service for it. */
const DEFAULT_PREFIX = `${import.meta.env.VITE_IMAGE_SCALE_ORIGIN}/imageproxy2/dimgm/scaleImage?url=`

/** Start-up puts the host's address of the picture service here; the picture's own address follows it directly. */
export const imageScale = { prefix: '' }

/** The address of a picture for a view of this size. A size of 0 or less is not given; no address stays none. */
export function scaledImageUrl(url: string | null | undefined, width = -1, height = -1): string {
  if (!url) return ''
  const factor = windowMetrics.pixelRatio < 2.5 ? 2 : 3
  const pixels = (size: number, max: number) =>
    Math.min(max, Math.trunc((size > 0 ? bucketImageSize(size) : size) * factor))
  return buildImageScaleUrl(url, pixels(width, 1080), pixels(height, 1920))
}

/** Sizes that differ a little share one picture. */
export function bucketImageSize(size: number): number {
  return Math.floor(size / 100) * 100 + 50
}

/** The address of a picture of this size in device pixels; a size of 0 or less is left out. */
export function buildImageScaleUrl(
  url: string | null | undefined,
  widthPx: number,
  heightPx: number,
): string {
  if (!url) return ''
  const encoded = encodeURIComponent(url)
  const width = widthPx > 0 ? `&w=${widthPx}` : ''
  const height = heightPx > 0 ? `&h=${heightPx}` : ''
  const animated = isAnimatedImageUrl(encoded) ? 1 : 0
  return `${imageScale.prefix || DEFAULT_PREFIX}${encoded}${width}${height}&s=80&c=0&o=${animated}&t=0`
}

/** The same with the mark that lists of managed users ask for. */
export function scaledImageUrlWithMark(url: string | null | undefined, widthPx: number, heightPx: number) {
  const scaled = buildImageScaleUrl(url, widthPx, heightPx)
  return scaled && `${scaled}&m=1`
}

export function isAnimatedImageUrl(url: string): boolean {
  return /\.(webp|gif)$/i.test(url)
}

/** The app's own picture of this name, from the folder that the page was loaded from. */
export function localImageUrl(name: string, type: 'png' | 'jpg' = 'png'): string {
  return `assets/images/lvlive_${name}.${type}`
}
