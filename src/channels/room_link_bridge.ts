import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/method_channel'
import { shared } from '../platform/shared'
import { RoomMessageQueue } from './room_message_queue'

const channel = new MethodChannel('kadu.room.link.bridge')

/** The host's long connection to a room. Nobody waits for these calls; what comes back is in `RoomMessageQueue`. */
export class RoomLinkBridge {
  /** Messages of the room that was entered before are forgotten. `roomId` is the live id. */
  static enterRoom(roomId: string): void {
    shared(RoomMessageQueue).enter(roomId)
    channel.setHandler((method, args) => {
      if (method === 'onMessage') shared(RoomMessageQueue).push(args)
      return null
    })
    channel.send('enterRoom', { roomid: roomId })
  }

  static leaveRoom(roomId: string): void {
    channel.send('leaveRoom', { roomid: roomId })
  }

  /** `tp` says what it is: "c.jr" joins, "c.lr" leaves, "c.ch" chats, "c.lk" likes, "c.fl" follows. */
  static sendMessage(tp: string, params: JsonObject): void {
    channel.send('sendMessage', { tp, params })
  }
}
