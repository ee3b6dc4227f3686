import { Gift3dPlayer } from '../../channels/gift_3d_player'
import { deferred } from '../../platform/deferred'
import type { EffectQueue } from './effect_queue'
import { HostFilm } from './host_film'

/** The first film of a room needs this long after its first picture before it can be seen well. */
const FIRST_REVEAL = 600

/** A 3D film. It is hidden until the host has drawn its first picture. */
export class Gift3dEffect extends HostFilm {
  constructor(
    queue: EffectQueue,
    private readonly url: string,
    private readonly options: { first: boolean },
  ) {
    super(queue)
  }

  readonly play = this.once(async wait => {
    const { textureId, player } = await Gift3dPlayer.init()
    // Also when the room was left while the host still made it.
    this.own(() => Gift3dPlayer.stop(player))
    if (!this.alive) return
    const ended = deferred<void>()
    const reveal = () => {
      this.visible = true
    }
    this.own(
      Gift3dPlayer.setEventHandler({
        onFirstFrame: () => this.after(this.options.first ? FIRST_REVEAL : 0, reveal),
        onPlayEnd: ended.resolve,
      }),
    )
    this.textureId = textureId
    // A host may answer at its end, or never.
    Gift3dPlayer.play(player, this.url).catch(ended.reject)
    await wait(ended.promise)
  })
}
