import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { decodeAnswer } from './base_channel'

const channel = new MethodChannel('kadu.identify.bridge')

export interface Identity {
  uid: number
  name: string
  cardId: string
  /** They come from an earlier verification, which is only confirmed. */
  isOnlyCheck: boolean
}

export class IdentifyBridge {
  /**
   * Lets the host find out whether the user is this person: on a screen of its own, which can take its time. It answers
   * as a service does; an answer that got lost is empty.
   */
  static async identifyReal(identity: Identity): Promise<JsonObject> {
    try {
      return decodeAnswer(await channel.invoke('identifyReal', identity))
    } catch {
      // Whatever failed may name the person: it is not for a log.
      return {}
    }
  }
}
