import { isObject } from '../models/record'
import { MethodChannel } from '../platform/method_channel'

const channel = new MethodChannel('kadu.ui.video.player')

const waiting = new Map<number, () => void>()

/** The host's player for short videos. A player's id is also the id of its picture. */
export class NativeVideoPlayer {
  /** Gives the id of the new player; null when the host has none. */
  static async init(): Promise<number | null> {
    const answer = await channel.invoke('init')
    return isObject(answer) && typeof answer.id === 'number' ? answer.id : null
  }

  /** Plays in a loop. */
  static async play(id: number, url: string): Promise<void> {
    await channel.invoke('play', { id, url })
  }

  static async pause(id: number): Promise<void> {
    await channel.invoke('pause', { id })
  }

  static async resume(id: number): Promise<void> {
    await channel.invoke('resume', { id })
  }

  static async dispose(id: number): Promise<void> {
    await channel.invoke('dispose', { id })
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
