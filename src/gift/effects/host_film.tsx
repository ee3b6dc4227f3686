import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { HostTexture } from '../../platform/host/host_texture'
import { ScreenMetrics } from '../../ui/screen_metrics'
import { Effect } from './effect_queue'
import styles from './gift_effects.module.css'

/** A film of a gift that the host draws, over everything in the room. */
export abstract class HostFilm extends Effect {
  readonly View = HostFilmView
  /** The id of the host's picture. */
  @observable accessor textureId: number | null = null
  @observable accessor visible = false
}

/** Width by height of the place that a host draws into. */
const ASPECT = 9 / 16

/** Covers the screen; what is too much lies beyond its upper edge and its sides. */
export function filmSize(width: number, height: number): { width: number; height: number } {
  return width / height >= ASPECT ? { width, height: width / ASPECT } : { width: height * ASPECT, height }
}

const HostFilmView = observer(function HostFilmView({ effect }: { effect: HostFilm }) {
  if (effect.textureId === null) return null
  const size = filmSize(ScreenMetrics.windowWidth, ScreenMetrics.windowHeight)
  return (
    <div className={styles.film} style={size} data-visible={effect.visible || undefined}>
      <HostTexture id={effect.textureId} fit="contain" label="礼物动画" />
    </div>
  )
})
