import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../app/router/pages'
import { coverOfMedia } from '../../models/album_media_item'
import { usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { useDragDown } from '../../ui/dialogs/drag_down'
import { Pager } from '../../ui/pagers/pager'
import styles from './media_preview_page.module.css'
import { MediaPreviewPageState } from './media_preview_page_state'
import { PreviewPicture, PreviewVideo } from './preview_items'

/** A finger that leaves downwards at this speed closes the page; a slower one never does. */
const FLICK = { flick: 1, way: Number.POSITIVE_INFINITY }

export const MediaPreviewPage = observer(function MediaPreviewPage(props: PageValues['mediaPreview']) {
  const state = usePageState(parent => new MediaPreviewPageState(parent, props))
  const drag = useDragDown(FLICK)
  const { items, pager, currentIndex, context } = state
  return (
    <div className={styles.page} data-surface="dark" {...drag}>
      <Pager
        controller={pager}
        count={items.length}
        pageKey={index => `${index} ${items[index] && coverOfMedia(items[index])}`}
        onPageChanged={state.showPage}
        label="照片和视频"
        takesKeys
        renderPage={index => {
          const item = items[index]
          if (!item) return null
          return item.kind === 0 ? (
            <PreviewPicture url={item.url} label={`照片${index + 1}`} />
          ) : (
            <PreviewVideo video={item.video} pager={pager} />
          )
        }}
      />
      <header className={styles.bar}>
        <IconButton
          icon="nav_white_back"
          size={28}
          label="返回"
          className={styles.button}
          onTap={() => context.route.close()}
        />
        {props.titled && <h1 className={styles.title}>预览</h1>}
        {props.save &&
          (state.change.busy ? (
            <div className={styles.button}>
              <ProgressRing size={20} stroke={2} />
            </div>
          ) : (
            <IconButton
              icon="edit_icon"
              size={22}
              label="编辑"
              className={`${styles.button} ${styles.edit}`}
              onTap={state.showEditSheet}
            />
          ))}
      </header>
      {items.length > 1 && (
        <p className={styles.counter}>
          {currentIndex + 1}/{items.length}
        </p>
      )}
    </div>
  )
})
