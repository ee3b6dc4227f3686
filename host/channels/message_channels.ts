import type { Host } from '../host'
import type { User } from '../world/user'

/** Only the host calls on these. */
const messageChannel = 'kadu.message.bridge'
const pushOpenChannel = 'kadu.pushwebopen.bridge'

/** A private message arrives over the long connection. */
export function receiveMessage(host: Host, from: User, body: string): Promise<unknown> {
  const { id, nick, portrait } = from
  const link = 'lorvan://pname=message'
  return host.callClient(messageChannel, 'receivedMessage', {
    type: 'msg',
    sendid: String(id),
    link,
    alert: { title: nick, body, image: portrait, url: link },
  })
}

/** The person tapped a notification. */
export function openPush(host: Host, link: string): Promise<unknown> {
  return host.callClient(pushOpenChannel, 'openPushPage', { link, msg_type: 1, type: 'push' })
}

/** Another app, or a web page, opened one of the client's links. */
export function openLink(host: Host, link: string): Promise<unknown> {
  return host.callClient(pushOpenChannel, 'openSchemePage', link)
}
