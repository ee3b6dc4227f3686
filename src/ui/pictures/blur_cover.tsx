import styles from './blur_cover.module.css'
import { scaledImageUrl } from './image_url'
import { NetworkImage } from './network_image'

/** As the hall's cards ask for it, so that the picture is there already. */
const WIDTH = 200

interface BlurCoverProps {
  url: string | null
  shown?: boolean
  /** The app's picture in place of a missing one; else the place is black. */
  fallback?: string | null
}

/** A room's picture, out of focus: over a video that has yet to begin, or behind what is told when it is over. */
export function BlurCover({ url, shown = true, fallback = null }: BlurCoverProps) {
  return (
    <div className={styles.cover} data-hidden={!shown || undefined} aria-hidden>
      <NetworkImage url={url} width={WIDTH} fills fallback={fallback} className={styles.picture} />
    </div>
  )
}

/** Fetches the picture ahead of its cover. */
export function fetchBlurCover(url: string | null): void {
  if (url) new Image().src = scaledImageUrl(url, WIDTH)
}
