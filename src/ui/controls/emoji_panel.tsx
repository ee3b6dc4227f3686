import { useState } from 'react'
import { DotsPageIndicator } from '../pagers/dots_page_indicator'
import { Pager } from '../pagers/pager'
import { PagerController } from '../pagers/pager_controller'
import styles from './emoji_panel.module.css'

const COLUMNS = 7
const ROWS = 3
/** The last cell of each page deletes. */
const PER_PAGE = COLUMNS * ROWS - 1

/** An emoji as the panel hands it out. */
export interface EmojiItem {
  emoji: string
}

interface EmojiPanelProps {
  emojis: readonly string[]
  initialPage?: number
  onEmojiTap?: (item: EmojiItem) => void
  onDelete?: () => void
  /** With the page to open next time. */
  onPageChanged?: (page: number) => void
}

/** The keyboard of emoji under a chat's input, in pages. */
export function EmojiPanel(props: EmojiPanelProps) {
  const { emojis, initialPage = 0, onEmojiTap, onDelete, onPageChanged } = props
  const [controller] = useState(() => new PagerController({ initialPage }))
  const pageCount = Math.ceil(emojis.length / PER_PAGE)
  const buildPage = (page: number) => (
    <div className={styles.grid}>
      {emojis.slice(page * PER_PAGE, (page + 1) * PER_PAGE).map((emoji, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list is fixed
        <button key={place} type="button" className={styles.key} onClick={() => onEmojiTap?.({ emoji })}>
          {emoji}
        </button>
      ))}
      <button
        type="button"
        className={`${styles.key} ${styles.delete}`}
        style={{ gridArea: `${ROWS} / ${COLUMNS}` }}
        aria-label="删除"
        onClick={() => onDelete?.()}
      >
        <DeleteIcon />
      </button>
    </div>
  )
  return (
    <div className={styles.panel}>
      <div className={styles.pages}>
        <Pager
          className={styles.pager}
          controller={controller}
          count={pageCount}
          renderPage={buildPage}
          onPageChanged={onPageChanged}
          keepPages
          label="表情"
        />
      </div>
      <div className={styles.dots}>
        <DotsPageIndicator controller={controller} itemCount={pageCount} color="#cccccc" />
      </div>
    </div>
  )
}

function DeleteIcon() {
  return (
    <svg width="30" height="30" viewBox="0 0 30 30" aria-hidden="true">
      <path
        d="M10.6 6.5h13.9a2 2 0 0 1 2 2v13a2 2 0 0 1-2 2H10.6a2 2 0 0 1-1.5-.7l-5.5-6.5a2 2 0 0 1 0-2.6l5.5-6.5a2 2 0 0 1 1.5-.7ZM13.5 11.5l7 7m0-7-7 7"
        fill="none"
        stroke="currentColor"
        strokeWidth="2"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  )
}
