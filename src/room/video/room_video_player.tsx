import { observer } from 'mobx-react-lite'
import { HostTexture } from '../../platform/host_texture'
import styles from './room_video_player.module.css'
import type { RoomVideoPlayerState } from './room_video_player_state'

/** A portrait stream covers its box; a wide one is shown whole, between bands. */
const PORTRAIT = 1.6

export const RoomVideoPlayer = observer(function RoomVideoPlayer({ state }: { state: RoomVideoPlayerState }) {
  if (!state.pullerId) return null
  const fit = state.aspect >= PORTRAIT ? 'cover' : 'contain'
  return <HostTexture id={state.pullerId} fit={fit} className={styles.video} label="直播画面" />
})
