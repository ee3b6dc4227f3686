import { Button } from '../ui/controls/button'
import { ListLoadingView } from '../ui/lists/empty_views'
import styles from './empty_shelf.module.css'

/** In place of what can be bought: why there is nothing, or no word yet. */
export function EmptyShelf({ reason, onRetry }: { reason: string | null; onRetry: () => void }) {
  if (reason === null) return <ListLoadingView onRetry={onRetry} />
  return (
    <div className={styles.shelf}>
      <p>{reason}</p>
      <Button look="outline" size="small" onTap={onRetry}>
        刷新
      </Button>
    </div>
  )
}
