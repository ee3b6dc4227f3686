import { observer } from 'mobx-react-lite'
import { StreamPlayer } from '../../live/video/stream_player'
import { RoomVideoState } from '../../live/video/video_layer'
import { LottieView } from '../../platform/movies/lottie_view'
import type { LinkPkState } from '../link_pk_state'
import styles from './link_videos.module.css'

/** Behind the two pictures. */
export const LinkBackdrop = observer(function LinkBackdrop(_: { state: LinkPkState }) {
  return (
    <>
      <div
        className={styles.backdrop}
        data-ground
        style={{ backgroundImage: 'url(assets/images/lvlive_room_pk_bg.jpeg)' }}
      />
      <div className={styles.bands} data-ground />
    </>
  )
})

/** The other broadcaster's picture, beside the room's own one. Either has a cover until it comes. */
export const LinkVideos = observer(function LinkVideos({ state }: { state: LinkPkState }) {
  const { peer, peerShown, room } = state
  const isOwnShown = room.layer(RoomVideoState)?.hasPicture ?? true
  return (
    <>
      {!isOwnShown && <div className={styles.half}>{loading}</div>}
      <div className={styles.half} data-side="away">
        {peer && <StreamPlayer state={peer} label="对方画面" />}
        {!peerShown && loading}
      </div>
    </>
  )
})

const loading = (
  <div className={styles.loading}>
    <LottieView src="/assets/lottie/video_loading/data.json" />
  </div>
)
