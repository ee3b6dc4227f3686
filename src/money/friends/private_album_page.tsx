import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../app/router/pages'
import { type AlbumMediaItem, coverOfMedia } from '../../models/album_media_item'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { IconButton } from '../../ui/controls/icon_button'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Icon } from '../../ui/pictures/icon'
import { buildImageScaleUrl, localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import { ScreenMetrics } from '../../ui/screen_metrics'
import styles from './private_album_page.module.css'
import { PrivateAlbumPageState } from './private_album_page_state'

/** The private pictures and videos of a broadcaster: out of focus for all but close friends. */
export const PrivateAlbumPage = observer(function PrivateAlbumPage(props: PageValues['privateAlbum']) {
  const state = usePageState(parent => new PrivateAlbumPageState(parent, props))
  const isOffered = state.isOffered && !!state.items?.length
  return (
    <div
      className={styles.page}
      data-surface="dark"
      style={{ backgroundImage: `url(${localImageUrl('user_secretpic_page_bg', 'jpg')})` }}
    >
      <h1 className={styles.title}>
        <Icon name="user_secretpic_page_title" size={[170, 40]} label="私密档案" />
      </h1>
      <ScrollArea className={styles.body}>
        <Album state={state} />
      </ScrollArea>
      <header className={styles.bar}>
        <IconButton
          icon="user_home_top_back"
          size={33}
          label="返回"
          onTap={() => state.context.route.close()}
        />
        <IconButton icon="secretpic_help" size={33} label="蜜友说明" onTap={state.explain} />
      </header>
      {isOffered && (
        <Button size="large" className={styles.offer} onTap={state.openPurchase}>
          开通蜜友
        </Button>
      )}
    </div>
  )
})

const Album = observer(function Album({ state }: { state: PrivateAlbumPageState }) {
  const { items, failure, isSelf, canView, canAdd, loadAlbum } = state
  if (!items)
    return failure ? <NoNetworkEmptyView onRetry={loadAlbum} /> : <ListLoadingView onRetry={loadAlbum} />
  if (items.length === 0 && !isSelf)
    return (
      <div className={styles.empty}>
        <Icon name="user_secret_default_bg" size={[160, 130]} />
        <p>等会再来看吧，</p>
        <p>主播未上传私密照片哦</p>
      </div>
    )
  if (items.length === 0)
    return (
      <div className={styles.first}>
        <p>
          快来完善你的私密档案吧，只有开通您的蜜友的用户才可以查看档案下的内容哦～照片/视频越劲爆，吸引开通蜜友越多！赚越多！
        </p>
        <AddTile state={state} />
      </div>
    )
  return (
    <div className={styles.grid}>
      {items.map((item, index) => (
        <AlbumCell
          // biome-ignore lint/suspicious/noArrayIndexKey: one picture may be there twice
          key={`${index} ${coverOfMedia(item)}`}
          item={item}
          index={index}
          isLocked={!canView}
          onTap={() => state.openItem(index)}
        />
      ))}
      {canAdd && <AddTile state={state} />}
    </div>
  )
})

const AddTile = observer(function AddTile({ state }: { state: PrivateAlbumPageState }) {
  const { busy } = state.addPhoto
  return (
    <button
      type="button"
      className={styles.add}
      aria-label="添加照片"
      aria-busy={busy}
      disabled={busy}
      onClick={state.showAddSheet}
    >
      {busy ? <ProgressRing size={28} /> : <Icon name="add_pic" size={44} />}
    </button>
  )
})

/** So many pixels give a locked picture its colours, and whoever gets round the blur nothing more. */
const LOCKED_WIDTH = 12

function AlbumCell(props: { item: AlbumMediaItem; index: number; isLocked: boolean; onTap: () => void }) {
  const { item, index, isLocked, onTap } = props
  const width = (ScreenMetrics.windowWidth - 48) / 2
  const cover = coverOfMedia(item)
  const name = `${item.kind === 1 ? '视频' : '照片'}${index + 1}`
  return (
    <button
      type="button"
      className={styles.cell}
      data-locked={isLocked || undefined}
      aria-label={isLocked ? `${name}，开通蜜友后可看` : name}
      onClick={onTap}
    >
      <NetworkImage
        className={styles.picture}
        url={isLocked ? buildImageScaleUrl(cover, LOCKED_WIDTH, 0) : cover}
        unscaled={isLocked}
        width={width}
        height={1.5 * width}
        fills
        fallback="user_pic_default"
      />
      {item.kind === 1 && <Icon name="me_homepage_video_tag" size={20} className={styles.video} />}
      {isLocked && <Icon name="user_secretpic_lock" size={40} className={styles.lock} />}
    </button>
  )
}
