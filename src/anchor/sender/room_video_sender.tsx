import { observer } from 'mobx-react-lite'
import { HostTexture } from '../../platform/host/host_texture'
import styles from './room_video_sender.module.css'
import type { RoomVideoSenderState } from './room_video_sender_state'

/** The camera's picture, upright, covers its place. */
export const RoomVideoSender = observer(function RoomVideoSender({ state }: { state: RoomVideoSenderState }) {
  if (state.pusherId === null) return null
  return <HostTexture id={state.pusherId} className={styles.video} aspect={16 / 9} label="我的画面" />
})
