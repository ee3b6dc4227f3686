/*
 * Chooses the player for a gift's film: Spine for type 3, otherwise 3D.
 */
import type { GiftMessage } from '../../live/room_messages'
import { nativeLogInfo } from '../../platform/log'
import type { Effect } from './effect_queue'
import { Gift3dEffect } from './gift_3d_effect'
import type { GiftEffectQueue } from './gift_effects_layer'
import { SpineEffect } from './spine_effect'

/** The film of a gift that has one. */
export function giftEffect(layer: GiftEffectQueue, message: GiftMessage): Effect {
  const { queue } = layer
  const { gift, sender, receiver } = message
  const url = gift?.res_url ?? ''
  if (gift?.res_type === 3) {
    nativeLogInfo(`lorvan == receive Spine ${url}`)
    const portraits = { sender: sender?.portrait ?? null, receiver: receiver?.portrait ?? null }
    return new SpineEffect(queue, { url, ...portraits })
  }
  nativeLogInfo(`lorvan == receive 3D Video ${url}`)
  // Counted when the effect is made, not when the message comes: the count is 0 only for the
  // room's first 3D film, which is revealed later than the others.
  return new Gift3dEffect(queue, url, { first: layer.films3d++ === 0 })
}
