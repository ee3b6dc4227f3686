import { useState } from 'react'
import type { VideoInfoModel } from '../../models/user_info_model'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { containedSize, Zoom } from '../../ui/media/zoom'
import type { PagerController } from '../../ui/pagers/pager_controller'
import { NetworkImage } from '../../ui/pictures/network_image'
import { aspectOf, VideoPlayerView } from '../../ui/pictures/video_player_view'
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

/** Begins when it is alone on the screen. */
export function PreviewVideo({ video, pager }: { video: VideoInfoModel; pager: PagerController }) {
  const { windowWidth, windowHeight } = ScreenMetrics
  const shape = { width: aspectOf(video), height: 1 }
  const { width } = containedSize(shape, { width: windowWidth, height: windowHeight })
  return (
    <div className={styles.item}>
      <VideoPlayerView video={video} width={width} pager={pager} />
    </div>
  )
}
