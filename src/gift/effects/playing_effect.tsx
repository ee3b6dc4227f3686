import { observer } from 'mobx-react-lite'
import { createElement } from 'react'
import type { LayerPlace } from '../../live/layer'
import { PartErrors } from '../../platform/part_errors'
import type { EffectQueue } from './effect_queue'

interface PlayingEffectProps {
  queue: EffectQueue
  place: LayerPlace
}

/** What the queue plays now, if this is its place. */
export const PlayingEffect = observer(function PlayingEffect({ queue, place }: PlayingEffectProps) {
  const effect = queue.playing
  if (effect?.place !== place) return null
  return <PartErrors key={effect.key}>{createElement(effect.View, { effect: effect as never })}</PartErrors>
})
