import { isObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('spine.texture')

const endings = new Map<number, () => void>()

export interface SpineFile {
  url: string
  /** The portraits that play in it. */
  sender: string | null
  receiver: string | null
}

/** The host's player for Spine animations. A player's id is also the id of its picture. */
export class SpineTextureChannel {
  /** Gives the id of the new player. Fails when the host has none. */
  static async create(): Promise<number> {
    const answer = await channel.invoke('create')
    if (!isObject(answer) || typeof answer.id !== 'number') throw new TypeError('The host gave no player')
    return answer.id
  }

  /** Plays once. Fails when the host cannot. */
  static play(id: number, { url, sender, receiver }: SpineFile): Promise<unknown> {
    const file = { url, path: null, asset: null, sender_avatar: sender, receive_avatar: receiver }
    return channel.invoke('play', { id, ...file })
  }

  static stop(id: number): void {
    channel.send('stop', { id })
  }

  static release(id: number): void {
    channel.send('release', { id })
  }

  /** Tells when the player's animation has ended. The function given back ends that. */
  static onComplete(id: number, listener: () => void): () => void {
    endings.set(id, listener)
    // Hosts name this call as they like.
    channel.setHandler((_, args) => {
      if (isObject(args)) endings.get(Number(args.id))?.()
    })
    return () => endings.delete(id)
  }
}
