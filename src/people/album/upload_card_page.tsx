import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../app/router/pages'
import { type AlbumMediaItem, coverOfMedia } from '../../models/album_media_item'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { IconButton } from '../../ui/controls/icon_button'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { Sheet } from '../../ui/dialogs/sheet'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { ScreenMetrics } from '../../ui/screen_metrics'
import styles from './upload_card_page.module.css'
import { UploadCardState } from './upload_card_state'

/** Always as many, also when an album has more. */
const CELLS = [0, 1, 2, 3, 4, 5]

export const UploadCardPage = observer(function UploadCardPage({ onPublished }: PageValues['albumPublish']) {
  const state = usePageState(parent => new UploadCardState(parent, onPublished))
  const { media } = state
  const side = (ScreenMetrics.windowWidth - 44) / 3
  return (
    <Sheet
      title="发布卡片"
      height={side * 2 + 180}
      right={<IconButton icon="edit_icon" size={18} label="编辑个人资料" onTap={state.openProfileEdit} />}
    >
      <div className={styles.grid}>
        {CELLS.map(index => {
          const item = media?.[index]
          if (item)
            return <MediaCell key={index} item={item} index={index} onTap={() => state.openPreview(index)} />
          return (
            <button
              key={index}
              type="button"
              className={styles.cell}
              aria-label="添加照片"
              disabled={!media || state.addPicture.busy}
              onClick={state.showAddSheet}
            >
              {state.addPicture.busy && index === media?.length ? (
                <ProgressRing size={24} />
              ) : (
                <Icon name="add_pic" size={28} />
              )}
            </button>
          )
        })}
      </div>
      <div className={styles.actions}>
        <Button look="plain" onTap={state.close} className={styles.cancel}>
          取消
        </Button>
        <Button
          look="accent"
          className={styles.publish}
          busy={state.publish.busy}
          disabled={!media || state.addPicture.busy}
          onTap={() => void state.publish()}
        >
          发布
        </Button>
      </div>
    </Sheet>
  )
})

function MediaCell(props: { item: AlbumMediaItem; index: number; onTap: () => void }) {
  const { item, index, onTap } = props
  return (
    <button
      type="button"
      className={styles.cell}
      aria-label={`${item.kind === 1 ? '视频' : '照片'}${index + 1}`}
      onClick={onTap}
    >
      <NetworkImage url={coverOfMedia(item)} width={110} height={110} fills fallback="user_pic_default" />
      {item.kind === 1 && <Icon className={styles.play} name="me_homepage_video_tag" size={43} />}
    </button>
  )
}
