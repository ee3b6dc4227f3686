import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './image_card_cell.module.css'

interface ImageCardCellProps {
  text: string
  imageUrl: string
  onTap?: () => void
}

/** A picture with a line below it, which lead to a room, a person or a page. */
export function ImageCardCell({ text, imageUrl, onTap }: ImageCardCellProps) {
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <NetworkImage url={imageUrl} width={248.5} height={169} />
      <span className={styles.text}>{text}</span>
    </button>
  )
}
