import { observer } from 'mobx-react-lite'
import { StreamPlayer } from '../../live/video/stream_player'
import { LottieView } from '../../platform/lottie_view'
import type { LinkPkState } from '../link_pk_state'
import styles from './link_videos.module.css'

/** Behind the two pictures. */
export const LinkBackdrop = observer(function LinkBackdrop(_: { state: LinkPkState }) {
  return (
    <div
      className={styles.backdrop}
      data-ground
      style={{ backgroundImage: 'url(assets/images/lvlive_room_pk_bg.jpeg)' }}
    />
  )
})

/** The other broadcaster's picture, beside the room's own one. */
export const LinkVideos = observer(function LinkVideos({ state }: { state: LinkPkState }) {
  return (
    <div className={styles.other}>
      <StreamPlayer state={state.peer} label="对方画面" />
      {!state.peerShown && (
        <div className={styles.loading}>
          <LottieView src="/assets/lottie/video_loading/data.json" />
        </div>
      )}
    </div>
  )
})
