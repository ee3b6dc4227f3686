import { observer } from 'mobx-react-lite'
import { HostTexture } from '../../platform/host/host_texture'
import styles from './stream_player.module.css'
import type { StreamPlayerState } from './stream_player_state'

/** A portrait stream covers its box; a wide one is shown whole, between bands. */
const PORTRAIT = 1.6

interface StreamPlayerProps {
  state: StreamPlayerState
  /** For a screen reader. */
  label?: string
}

export const StreamPlayer = observer(function StreamPlayer({ state, label = '直播画面' }: StreamPlayerProps) {
  if (state.pullerId === null) return null
  const fit = state.aspect >= PORTRAIT ? 'cover' : 'contain'
  return (
    <HostTexture id={state.pullerId} fit={fit} aspect={state.aspect} className={styles.video} label={label} />
  )
})
