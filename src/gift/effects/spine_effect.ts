import { type SpineFile, SpineTextureChannel } from '../../channels/spine_texture_channel'
import { deferred, pause } from '../../platform/deferred'
import { nativeLogInfo } from '../../platform/log'
import type { EffectQueue } from './effect_queue'
import { HostFilm } from './host_film'

/** The host has its picture in place by then. */
const START_DELAY = 1000

/** A Spine animation in which the portraits of sender and receiver play. */
export class SpineEffect extends HostFilm {
  constructor(
    queue: EffectQueue,
    private readonly file: SpineFile,
  ) {
    super(queue)
  }

  readonly play = this.once(async wait => {
    const { url, sender, receiver } = this.file
    nativeLogInfo(`lorvan == Spine _start url=${url} sender=${sender} receiverAvatar=${receiver}`)
    const id = await SpineTextureChannel.create()
    // Also when the room was left while the host still made it.
    this.own(() => {
      SpineTextureChannel.stop(id)
      SpineTextureChannel.release(id)
    })
    if (!this.alive) return
    const ended = deferred<void>()
    this.own(SpineTextureChannel.onComplete(id, ended.resolve))
    this.textureId = id
    this.visible = true
    await wait(pause(START_DELAY))
    // A host may answer at its end, or never.
    SpineTextureChannel.play(id, this.file).catch(ended.reject)
    await wait(ended.promise)
  })
}
