import { isObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('kadu.ui.video.player')

const waiting = new Map<number, () => void>()

/** The host's player for short videos. A player's id is also the id of its picture. */
export class NativeVideoPlayer {
  /** Gives the id of the new player; null when the host has none or fails. */
  static async init(): Promise<number | null> {
    const answer = await channel.attempt('init')
    return isObject(answer) && typeof answer.id === 'number' ? answer.id : null
  }

  /** Plays in a loop. False when the host cannot. */
  static play(id: number, url: string): Promise<boolean> {
    return channel.invoke('play', { id, url }).then(
      () => true,
      () => false,
    )
  }

  static pause(id: number): void {
    channel.send('pause', { id })
  }

  static resume(id: number): void {
    channel.send('resume', { id })
  }

  static dispose(id: number): void {
    channel.send('dispose', { id })
  }

  /**
   * Tells once when a player shows its first picture. A host that does not say which player means the newest.
   * The function given back ends it.
   */
  static onFirstFrame(id: number, listener: () => void): () => void {
    waiting.set(id, listener)
    channel.setHandler((method, args) => {
      if (method !== 'onFirstFrame') return null
      const player = isObject(args) && typeof args.id === 'number' ? args.id : [...waiting.keys()].at(-1)
      const listen = player === undefined ? undefined : waiting.get(player)
      if (player !== undefined) waiting.delete(player)
      listen?.()
      return null
    })
    return () => waiting.delete(id)
  }
}
