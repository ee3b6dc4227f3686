import { isObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('gift.3d.player')

interface Gift3dEvents {
  onFirstFrame: () => void
  onPlayEnd: () => void
}

/** The host's player for the 3D films of gifts. Failures reach the caller, but for those of `stop`. */
export class Gift3dPlayer {
  /** Makes a player; `textureId` is the id of its picture. */
  static async init(): Promise<{ textureId: number; player: number }> {
    const answer = await channel.invoke('init')
    if (!isObject(answer) || typeof answer.id !== 'number' || typeof answer.index !== 'number')
      throw new TypeError('The host gave no player')
    return { textureId: answer.id, player: answer.index }
  }

  static play(player: number, url: string): Promise<unknown> {
    return channel.invoke('play', { id: player, url })
  }

  /** Ends the film, if it still plays, and gives its player back. */
  static stop(player: number): void {
    channel.send('stop', { id: player })
  }

  /** Tells of the newest player's film: one plays at a time. The function given back ends it. */
  static setEventHandler({ onFirstFrame, onPlayEnd }: Gift3dEvents): () => void {
    return channel.setHandler(method => {
      if (method === 'onFirstFrame') onFirstFrame()
      else if (method === 'onPlayEndFrame') onPlayEnd()
    })
  }
}
