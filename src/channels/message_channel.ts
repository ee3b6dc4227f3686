import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { decodeAnswer } from './base_channel'

const channel = new MethodChannel('kadu.message.bridge')

/** Takes every message that the platform pushes to the user. */
export function listenReceivedMessages(receive: (message: JsonObject) => void): () => void {
  return channel.setHandler((method, args) => {
    if (method === 'receivedMessage') receive(decodeAnswer(args))
  })
}
