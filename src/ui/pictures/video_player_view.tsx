import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import type { VideoInfoModel } from '../../models/user_info_model'
import { onNetworkBack } from '../../platform/host/connectivity'
import { hostPort } from '../../platform/host/host_port'
import { HostTexture } from '../../platform/host/host_texture'
import { watchOnScreen } from '../../platform/movies/on_screen'
import { VideoView } from '../../platform/movies/video_view'
import { usePageState } from '../../platform/pages/page_views'
import { ProgressRing } from '../controls/progress_ring'
import type { PagerController } from '../pagers/pager_controller'
import { ScreenMetrics } from '../screen_metrics'
import { NetworkImage } from './network_image'
import styles from './video_player_view.module.css'
import { VideoPlayerViewState } from './video_player_view_state'

interface VideoPlayerViewProps {
  video: VideoInfoModel
  /** Asked before it plays, each time. */
  shouldPlay?: () => boolean
  /** Of the pages around it: its own must be alone on the screen before it begins. */
  pager?: PagerController
  /** As wide as the screen less 12 without one. The height follows the video. */
  width?: number
}

/** A video's width divided by its height. Old records have no size; people film upright. */
export function aspectOf({ width, height }: Pick<VideoInfoModel, 'width' | 'height'>): number {
  return width && height ? width / height : 9 / 16
}

/** A short video that plays in a loop, under its cover until the first picture is there. */
export function VideoPlayerView(props: VideoPlayerViewProps) {
  // Another video is another player.
  return props.video.url ? <Player key={props.video.url} {...props} /> : null
}

const Player = observer(function Player(props: VideoPlayerViewProps) {
  const { video, pager, shouldPlay = () => true, width = ScreenMetrics.windowWidth - 12 } = props
  const url = video.url ?? ''
  const useNativePlayer = hostPort.facts.platform === 'ios'
  const latest = useRef(shouldPlay)
  latest.current = shouldPlay
  const state = usePageState(
    parent => new VideoPlayerViewState(parent, url, useNativePlayer, () => latest.current(), pager),
  )
  const view = useRef<HTMLDivElement>(null)
  useEffect(() => (view.current ? watchOnScreen(view.current, state.see) : undefined), [state])
  const { ready, broken, retry } = state
  useEffect(() => (broken ? onNetworkBack(retry) : undefined), [broken, retry])
  return (
    <div ref={view} className={styles.view} style={{ width, height: width / aspectOf(video) }}>
      {ready && !useNativePlayer && !broken && (
        <VideoView
          className={styles.picture}
          src={url}
          playing={state.playing}
          loop
          onPlaying={state.showFirstFrame}
          onBroken={state.fail}
        />
      )}
      {state.nativePlayerId !== null && <HostTexture className={styles.picture} id={state.nativePlayerId} />}
      {!state.firstFrameShown && (
        <div className={styles.cover}>
          {video.cover && (
            <NetworkImage className={styles.picture} url={video.cover} width={300} fills fallback={null} />
          )}
          {broken ? (
            <button
              type="button"
              className={styles.retry}
              onClick={event => {
                // What lies around it may lead elsewhere.
                event.stopPropagation()
                retry()
              }}
            >
              视频加载失败，点击重试
            </button>
          ) : (
            ready && (
              <div className={styles.waiting}>
                <ProgressRing size={20} stroke={2} />
              </div>
            )
          )}
        </div>
      )}
    </div>
  )
})
