import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import type { VideoInfoModel } from '../../models/user_info_model'
import { onNetworkBack } from '../../platform/connectivity'
import { HostTexture } from '../../platform/host_texture'
import { watchOnScreen } from '../../platform/on_screen'
import { usePageState } from '../../platform/page_views'
import { VideoView } from '../../platform/video_view'
import { ProgressRing } from '../controls/progress_ring'
import { ScreenMetrics } from '../screen_metrics'
import { NetworkImage } from './network_image'
import styles from './video_player_view.module.css'
import { VideoPlayerViewState } from './video_player_view_state'

export interface VideoPlayerViewProps {
  video: VideoInfoModel
  /** Whether the host plays it; so it is on iOS. */
  useNativePlayer: boolean
  /** Asked before a video that was paused goes on. */
  shouldPlay?: () => boolean
  /** As wide as the screen less 12 without one. The height follows the video. */
  width?: number
}

/** A short video that plays in a loop, under its cover until the first picture is there. */
export function VideoPlayerView(props: VideoPlayerViewProps) {
  // Another video is another player.
  return props.video.url ? <Player key={props.video.url} {...props} /> : null
}

const Player = observer(function Player(props: VideoPlayerViewProps) {
  const { video, useNativePlayer, shouldPlay = () => true, width = ScreenMetrics.windowWidth - 12 } = props
  const url = video.url ?? ''
  const latest = useRef(shouldPlay)
  latest.current = shouldPlay
  const state = usePageState(
    parent => new VideoPlayerViewState(parent, url, useNativePlayer, () => latest.current()),
  )
  const view = useRef<HTMLDivElement>(null)
  useEffect(() => (view.current ? watchOnScreen(view.current, state.see) : undefined), [state])
  const { broken, retry } = state
  useEffect(() => (broken ? onNetworkBack(retry) : undefined), [broken, retry])
  // Old records have no size; people film upright.
  const aspect = video.width && video.height ? video.width / video.height : 9 / 16
  return (
    <div ref={view} className={styles.view} style={{ width, height: width / aspect }}>
      {!useNativePlayer && !broken && (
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
          <div className={styles.waiting}>
            {broken ? (
              <button type="button" onClick={retry}>
                视频加载失败，点击重试
              </button>
            ) : (
              <ProgressRing size={20} stroke={2} />
            )}
          </div>
        </div>
      )}
    </div>
  )
})
