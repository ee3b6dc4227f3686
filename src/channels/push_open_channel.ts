import { PushPayload } from '../models/push_payload'
import { MethodChannel } from '../platform/method_channel'

const channel = new MethodChannel('kadu.pushwebopen.bridge')

/** Takes the link of each notification that the user tapped, and each link that the system gave the app to open. */
export function listenPageOpens(open: (link: string | null) => void): () => void {
  return channel.setHandler((method, args) => {
    if (method === 'openPushPage') open(PushPayload.fromJson(args)?.link ?? null)
    else if (method === 'openSchemePage') open(typeof args === 'string' ? args : null)
  })
}
