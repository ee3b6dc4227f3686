import { observer } from 'mobx-react-lite'
import { distanceVariables } from '../live/distances'
import { LayerViews } from '../live/layer'
import { OwnPicture } from '../live/video/own_picture'
import { coverOrPortrait } from '../models/user_info_model'
import { PageScope, usePageState } from '../platform/pages/page_views'
import { BlurCover } from '../ui/pictures/blur_cover'
import { broadcasterLayers } from './broadcaster_layers'
import styles from './broadcaster_live_page.module.css'
import { BroadcasterLivePageState } from './broadcaster_live_page_state'
import { RoomVideoSender } from './sender/room_video_sender'
import { LiveStartCountdown } from './start/live_start_countdown'
import { StartLivePage } from './start/start_live_page'

/** The user's own live: the camera, and over it first what is chosen before the start, then the room. */
export const BroadcasterLivePage = observer(function BroadcasterLivePage() {
  const state = usePageState(parent => new BroadcasterLivePageState(parent, broadcasterLayers))
  const { host, sender, phase, hasPicture } = state
  // Before the live its way out stays.
  const isHidden = state.overlayHidden && phase !== 'preview'
  return (
    <div className={styles.room} style={distanceVariables(true)}>
      <div className={styles.ground} data-ground />
      <div className={styles.ground}>
        <LayerViews room={state} place="ground" />
      </div>
      <OwnPicture room={state}>
        <RoomVideoSender state={sender} />
      </OwnPicture>
      <LayerViews room={state} place="video" />
      <BlurCover url={host && coverOrPortrait(host)} shown={!hasPicture || phase === 'ending'} />
      {sender.failing && (
        <p className={styles.trouble} role="status">
          {phase === 'preview' || sender.pusherId === null
            ? '相机暂时无法打开，正在重试…'
            : '直播信号中断，正在重新连接…'}
        </p>
      )}
      <PageScope of={state}>
        <div className={styles.overlay} inert={isHidden} data-hidden={isHidden || undefined}>
          {phase === 'preview' ? <StartLivePage room={state} /> : <LayerViews room={state} place="overlay" />}
        </div>
        <LayerViews room={state} place="front" />
      </PageScope>
      <LiveStartCountdown count={state.countdown} />
      {phase === 'ending' && (
        <p className={styles.trouble} role="status">
          正在结束直播…
        </p>
      )}
    </div>
  )
})
