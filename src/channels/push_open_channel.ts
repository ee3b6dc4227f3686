import { MethodChannel } from '../platform/host/method_channel'
import { PushPayload } from './push_payload'

const channel = new MethodChannel('kadu.pushwebopen.bridge')

/** Takes the link of each notification that the user tapped, and each link that the system gave the app to open. */
export function listenPageOpens(open: (link: string | null) => void): () => void {
  return channel.setHandler((method, args) => {
    if (method === 'openPushPage') open(PushPayload.fromJson(args)?.link ?? null)
    else if (method === 'openSchemePage') open(typeof args === 'string' ? args : null)
  })
}
