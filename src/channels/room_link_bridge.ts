import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { nativeLogError } from '../platform/log'
import { shared } from '../platform/shared'
import { RoomMessageQueue } from './room_message_queue'

const channel = new MethodChannel('kadu.room.link.bridge')

/** The host's long connection to a room. What comes back is in `RoomMessageQueue`. */
export class RoomLinkBridge {
  /** Messages of the room that was entered before are forgotten. False when the host fails. `roomId` is the live id. */
  static enterRoom(roomId: string): Promise<boolean> {
    // A host may still be in the room of a client that was ended: what that one has missed is no news.
    channel.setHandler(() => null)
    shared(RoomMessageQueue).enter(roomId)
    channel.setHandler((method, args) => {
      if (method === 'onMessage') shared(RoomMessageQueue).push(args)
      return null
    })
    return isTaken('enterRoom', { roomid: roomId })
  }

  /** Nobody waits for it. */
  static leaveRoom(roomId: string): void {
    channel.send('leaveRoom', { roomid: roomId })
  }

  /** `tp` says what it is: "c.jr" joins, "c.lr" leaves, "c.ch" chats, "c.lk" likes, "c.fl" follows. False when the host fails. */
  static sendMessage(tp: string, params: JsonObject): Promise<boolean> {
    return isTaken('sendMessage', { tp, params })
  }
}

async function isTaken(method: string, args: JsonObject): Promise<boolean> {
  try {
    await channel.invoke(method, args)
    return true
  } catch (error) {
    nativeLogError(`lorvan == room link ${method} failed: ${error}`)
    return false
  }
}
