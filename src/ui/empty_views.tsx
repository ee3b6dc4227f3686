import styles from './empty_views.module.css'
import { localImageUrl } from './image_url'

/** Stands for a list whose load has failed. */
export function NoNetworkEmptyView({ onRetry }: { onRetry: () => void }) {
  return (
    <div className={styles.offline}>
      <img src={localImageUrl('empty_no_internet')} alt="" width={150} height={130} />
      <p>{'当前网络有问题\n刷新试试看吧！'}</p>
      <button type="button" className={styles.retry} onClick={() => onRetry()}>
        刷新
      </button>
    </div>
  )
}

/** Stands for a list in which there is nothing. */
export function buildSearchEmptyView() {
  return (
    <div className={styles.noResult}>
      <img src={localImageUrl('search_result_no_data')} alt="" width={125} height={125} />
      <p>空空如也</p>
    </div>
  )
}
