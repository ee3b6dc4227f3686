import styles from './blur_cover.module.css'
import { scaledImageUrl } from './image_url'
import { NetworkImage } from './network_image'

/** As the hall's cards ask for it, so that the picture is there already. */
const WIDTH = 200

/** A room's picture, out of focus, over a video that has yet to begin. */
export function BlurCover({ url, shown }: { url: string | null; shown: boolean }) {
  return (
    <div className={styles.cover} data-hidden={!shown || undefined} aria-hidden>
      {url && <NetworkImage url={url} width={WIDTH} fills fallback={null} className={styles.picture} />}
    </div>
  )
}

/** Fetches the picture ahead of its cover. */
export function fetchBlurCover(url: string | null): void {
  if (url) new Image().src = scaledImageUrl(url, WIDTH)
}
