import { observable } from 'mobx'
import { formatSecondsAsClock } from '../../base/utils/format_clock'
import { LayerState, layer } from '../../live/layer'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { Icon } from '../../ui/pictures/icon'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import styles from './network_badge.module.css'

/** Counts the seconds in which the broadcaster is there: not while the app is in the background. */
export class LiveDurationState extends LayerState<BroadcasterLivePageState> {
  @observable accessor seconds = 0
  #pause = () => {}

  protected override start(): void {
    if (appLifecycle.state !== 'paused') this.#count()
    this.onLifecycle(state => {
      if (state === 'paused') this.#pause()
      else if (state === 'resumed') this.#count()
    })
  }

  #count(): void {
    this.#pause()
    this.#pause = this.every(1000, () => {
      this.seconds++
    })
  }
}

/** How well the live gets out, and for how long it has been going on. */
export const networkBadgeLayer = layer(LiveDurationState, {
  overlay: ({ state: { room, seconds } }) => (
    <div className={styles.place}>
      <p className={styles.badge}>
        <Icon name="signal" size={11} label="网络" />
        {room.networkQuality}
      </p>
      <p className={styles.badge} role="timer" aria-label="直播时长">
        {formatSecondsAsClock(seconds)}
      </p>
    </div>
  ),
})
