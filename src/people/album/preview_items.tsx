import { observable, when } from 'mobx'
import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { VideoInfoModel } from '../../models/user_info_model'
import { hostPort } from '../../platform/host_port'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { containedSize, Zoom } from '../../ui/media/zoom'
import type { PagerController } from '../../ui/pagers/pager_controller'
import { NetworkImage } from '../../ui/pictures/network_image'
import { VideoPlayerView } from '../../ui/pictures/video_player_view'
import { ScreenMetrics } from '../../ui/screen_metrics'
import styles from './preview_items.module.css'

/** As wide or as high as the screen; two fingers or a double tap enlarge it. */
export function PreviewPicture({ url, label }: { url: string; label: string }) {
  const [zoom] = useState(() => new Zoom({ max: 4, measure: measurePicture, sharesFinger: true }))
  return (
    <div className={styles.item} ref={zoom.attach}>
      <div className={styles.picture}>
        <ProgressRing />
        <NetworkImage
          className={styles.image}
          url={url}
          width={ScreenMetrics.windowWidth}
          fills
          fit="contain"
          fallback={<span className={styles.broken}>图片加载失败</span>}
          label={label}
        />
      </div>
    </div>
  )
}

function measurePicture(area: HTMLElement) {
  const frame = { width: area.clientWidth, height: area.clientHeight }
  const { naturalWidth: width = 0, naturalHeight: height = 0 } = area.querySelector('img') ?? {}
  return { frame, content: width && height ? containedSize({ width, height }, frame) : frame }
}

/** The player before must have gone: a host may have only one. */
const START_DELAY = 50

class PreviewVideoState extends PageState {
  @observable accessor ready = false

  constructor(
    parent: PageState | PageContext,
    readonly pager: PagerController,
  ) {
    super(parent)
  }

  protected override start(): void {
    const isAlone = () => this.pager.touched[0] === this.pager.touched[1]
    this.own(when(isAlone, () => this.after(START_DELAY, () => (this.ready = true))))
  }
}

/** Begins when it is alone on the screen. */
export const PreviewVideo = observer(function PreviewVideo(props: {
  video: VideoInfoModel
  pager: PagerController
}) {
  const { video, pager } = props
  const state = usePageState(parent => new PreviewVideoState(parent, pager))
  const { windowWidth, windowHeight } = ScreenMetrics
  const shape = { width: video.width || 9, height: video.height || 16 }
  const size = containedSize(shape, { width: windowWidth, height: windowHeight })
  return (
    <div className={styles.item}>
      {state.ready ? (
        <VideoPlayerView
          video={video}
          width={size.width}
          useNativePlayer={hostPort.facts.platform === 'ios'}
        />
      ) : (
        <NetworkImage url={video.cover} {...size} fallback={null} />
      )}
    </div>
  )
})
