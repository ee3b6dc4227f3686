/*
 * Stands in for the native host by handing hostPort a transport that answers in the page itself:
 * text sent by the port is parsed, and a reply goes back through `receive`.
 */
import { hostPort, type PortMessage, type PortTransport } from '../../src/platform/host/host_port'
import { readJson, writeJson } from '../../src/platform/host/port_text'

/** A host of two sentences: every service says yes, and nothing else is there. */
export function connectFriendlyHost(platform: 'android' | 'ios'): void {
  // Replies wait for a microtask, so `send` has returned before one arrives. `receive` is looked
  // up at that moment, so a handler put on the transport meanwhile gets the message.
  const reply = (message: PortMessage) => queueMicrotask(() => transport.receive(writeJson(message)))
  const transport: PortTransport = {
    receive: () => {},
    send: text => {
      const message = readJson(text) as PortMessage
      if (message.t === 'hello') reply({ t: 'welcome', platform, insets: { top: 0, bottom: 0 } })
      if (message.t !== 'call') return
      const { id, method } = message
      // Calls are told apart by prefix alone, and the `id` is handed back so that the reply can be
      // matched to its call.
      if (/^ntHttp/.test(method)) reply({ t: 'answer', id, value: { dm_error: 0, relation: 'null' } })
      else reply({ t: 'error', id, message: `The gallery has no ${method}` })
    },
  }
  void hostPort.connect(transport)
}
