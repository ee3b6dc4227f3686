import { observer } from 'mobx-react-lite'
import { Button } from '../../ui/controls/button'
import { NetworkImage } from '../../ui/pictures/network_image'
import { VideoPlayerView } from '../../ui/pictures/video_player_view'
import type { AnchorApplyPageState } from './anchor_apply_page_state'
import styles from './anchor_material_step.module.css'

const WIDTH = 240

/** Shows who wants to be a broadcaster: a photo, or a video of what they can do. */
export const AnchorMaterialStep = observer(function AnchorMaterialStep(props: {
  state: AnchorApplyPageState
}) {
  const { state: page } = props
  const state = page.material
  const { item } = state
  return (
    <div className={styles.step}>
      <p className={styles.hint}>请上传您的真实照片或才艺视频</p>
      <div className={styles.box}>
        <button
          type="button"
          aria-label={item ? '更换照片或视频' : '添加照片或视频'}
          onClick={state.showMediaSheet}
        />
        {!item && <img src="assets/images/lv_anchorin_photo.png" alt="" />}
        {item?.kind === 0 && <NetworkImage url={item.url} width={WIDTH} fills />}
        {item?.kind === 1 && <VideoPlayerView video={item.video} width={WIDTH} />}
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
