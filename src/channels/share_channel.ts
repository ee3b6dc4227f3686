import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { decodeAnswer } from './base_channel'

const channel = new MethodChannel('kadu.share.bridge')

/** Where a card goes: a chat or the moments of WeChat, a chat or the zone of QQ. */
export const ShareTarget = { wechat: 1, moments: 2, qq: 3, qqZone: 4 } as const
export type ShareTarget = (typeof ShareTarget)[keyof typeof ShareTarget]

/** What people see in the other app. */
export interface ShareCard {
  title: string | null
  content: string | null
  /** A file on the phone for WeChat, an address for QQ. */
  iconUrl: string | null
  linkUrl: string | null
  type: ShareTarget
}

/** The other apps' kits. "errcode" 0 in an answer is success, "msg" tells the user either way. */
export class ShareChannel {
  /** Fails when the host does. */
  static async shareByWX(card: ShareCard): Promise<JsonObject> {
    return decodeAnswer(await channel.invoke('shareByWX', card))
  }

  static async shareByQQ(card: ShareCard): Promise<JsonObject> {
    return decodeAnswer(await channel.invoke('shareByQQ', card))
  }
}
