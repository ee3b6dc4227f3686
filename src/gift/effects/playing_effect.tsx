/*
 * Shows the view of the effect that the queue plays now, keyed by effect so that React mounts each
 * one afresh.
 */
import { observer } from 'mobx-react-lite'
import { createElement } from 'react'
import { PartErrors } from '../../platform/pages/part_errors'
import type { EffectQueue } from './effect_queue'

/** What the queue plays now. */
export const PlayingEffect = observer(function PlayingEffect({ queue }: { queue: EffectQueue }) {
  const effect = queue.playing
  if (!effect) return null
  return <PartErrors key={effect.key}>{createElement(effect.View, { effect: effect as never })}</PartErrors>
})
