import { observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import type { AlbumMediaItem } from '../../models/album_media_item'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import { Button } from '../../ui/controls/button'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { AlbumUploader } from '../../ui/media/album_uploader'
import { NetworkImage } from '../../ui/pictures/network_image'
import { VideoPlayerView } from '../../ui/pictures/video_player_view'
import type { AnchorApplyPageState } from './anchor_apply_page_state'
import styles from './anchor_material_step.module.css'

const PHOTO = { reason: '上传照片', refused: '未开启文件访问权限，无法上传照片' }
const VIDEO = { reason: '上传才艺视频', refused: '未开启文件访问权限，无法上传才艺视频' }
const WIDTH = 240

class AnchorMaterialStepState extends PageState {
  /** What is to be handed in. */
  @observableRef accessor item: AlbumMediaItem | null

  constructor(parent: PageState | PageContext, { record }: AnchorApplyPageState) {
    super(parent)
    const { video_content: video, anchor_photo: url } = record
    this.item = video ? { kind: 1, video } : url ? { kind: 0, url } : null
  }

  readonly showMediaSheet = (): void =>
    showActionSheet(this.context, [
      { label: this.item ? '更换图片' : '添加照片', onTap: () => void this.pick('photo') },
      { label: this.item ? '更换视频' : '添加视频', onTap: () => void this.pick('video') },
    ])

  /** Busy until the file is uploaded: nobody hands in the one before it. */
  readonly pick = this.once(async (wait, kind: 'photo' | 'video') => {
    const picked: Promise<AlbumMediaItem | null> =
      kind === 'photo'
        ? AlbumUploader.pickAndUploadPicture(this.context, 'gallery', PHOTO)
        : AlbumUploader.pickAndUploadVideo(this.context, VIDEO)
    const item = await wait(picked)
    if (item) this.item = item
  })
}

/** Shows who wants to be a broadcaster: a photo, or a video of what they can do. */
export const AnchorMaterialStep = observer(function AnchorMaterialStep(props: {
  state: AnchorApplyPageState
}) {
  const { state: page } = props
  const state = usePageState(parent => new AnchorMaterialStepState(parent, page))
  const { item } = state
  return (
    <div className={styles.step}>
      <p className={styles.hint}>请上传您的真实照片或才艺视频</p>
      <div className={styles.box}>
        {!item && <img src="assets/images/lv_anchorin_photo.png" alt="" />}
        {item?.kind === 0 && <NetworkImage url={item.url} width={WIDTH} fills />}
        {item?.kind === 1 && <VideoPlayerView video={item.video} width={WIDTH} />}
        <button
          type="button"
          aria-label={item ? '更换照片或视频' : '添加照片或视频'}
          onClick={state.showMediaSheet}
        />
      </div>
      <Button
        look="accent"
        className={styles.next}
        ready={item !== null}
        busy={page.submitMaterial.busy || state.pick.busy}
        onTap={() => item && void page.submitMaterial(item)}
      >
        下一步
      </Button>
    </div>
  )
})
