import type { ReactNode } from 'react'
import { Button } from '../controls/button'
import { ProgressRing } from '../controls/progress_ring'
import { localImageUrl } from '../pictures/image_url'
import styles from './empty_views.module.css'

/** In place of a list until its first answer. When that takes long, it offers to ask again. */
export function ListLoadingView({ onRetry }: { onRetry: () => void }) {
  return (
    <div className={styles.loading} role="status" aria-label="正在加载">
      <ProgressRing size={20} stroke={2} />
      <div className={styles.slow}>
        <p>网络有点慢，请稍候</p>
        <RetryButton onTap={onRetry} />
      </div>
    </div>
  )
}

function RetryButton({ onTap }: { onTap: () => void }) {
  return (
    <Button look="outline" className={styles.retry} onTap={onTap}>
      刷新
    </Button>
  )
}

/** The pictures for such a place, at their own size. */
const PICTURES = {
  empty_no_internet: { width: 150, height: 130 },
  live_empty: { width: 106, height: 145, marginBottom: 17.5 },
  live_empty1: { width: 145, height: 74.5, marginBottom: 12 },
  live_empty2: { width: 150, height: 130 },
  honey_friend_no_data: { width: 150, height: 120, marginBottom: 20 },
  pay_honey_friend_no_data: { width: 150, height: 120, marginBottom: 20 },
}

export type EmptyPicture = keyof typeof PICTURES

interface ListEmptyViewProps {
  picture?: EmptyPicture
  text: ReactNode
  /** Adds the button that loads the list again. */
  onRetry?: () => void
}

/** In place of a list without rows: says why. */
export function ListEmptyView({ picture, text, onRetry }: ListEmptyViewProps) {
  return (
    <div className={styles.offline}>
      {picture && <img src={localImageUrl(picture)} alt="" style={PICTURES[picture]} />}
      <p>{text}</p>
      {onRetry && <RetryButton onTap={onRetry} />}
    </div>
  )
}

/** In place of a list whose load has failed. */
export function NoNetworkEmptyView({ onRetry }: { onRetry: () => void }) {
  return (
    <ListEmptyView picture="empty_no_internet" text={'当前网络有问题\n刷新试试看吧！'} onRetry={onRetry} />
  )
}

/** In place of a list in which there is nothing. */
export function SearchEmptyView() {
  return (
    <div className={styles.noResult}>
      <img src={localImageUrl('search_result_no_data')} alt="" width={125} height={125} />
      <p>空空如也</p>
    </div>
  )
}
