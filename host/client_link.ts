import type { HostFacts, PortMessage, TexturePlace } from '../src/platform/host/host_port'
import { readJson, writeJson } from '../src/platform/host/port_text'

interface ClientLinkHandlers {
  facts(): HostFacts
  /** Its failure is the call's failure. */
  call(channel: string, method: string, args: unknown): unknown
  texture(id: number, place: TexturePlace | null, canvas?: OffscreenCanvas): void
  /** The client was loaded, also again after a reload. */
  opened(): void
  /** Changes each text that goes to the client or comes from it. */
  translate?(text: string): string
}

interface Waiting {
  resolve(value: unknown): void
  reject(error: Error): void
}

/** The host's end of the port to the client in the frame. */
export class ClientLink {
  readonly #handlers: ClientLinkHandlers
  #port: MessagePort | null = null
  #nextId = 1
  #waiting = new Map<number, Waiting>()

  constructor(handlers: ClientLinkHandlers) {
    this.#handlers = handlers
  }

  /** Waits for a client in this frame; each load of the frame gets its own port. */
  listen(frame: HTMLIFrameElement): void {
    window.addEventListener('message', event => {
      if (event.source !== frame.contentWindow || event.data !== 'lvlive-client') return
      const { port1, port2 } = new MessageChannel()
      this.connect(port1)
      frame.contentWindow?.postMessage('lvlive-host', location.origin, [port2])
    })
  }

  connect(port: MessagePort): void {
    this.#port?.close()
    this.#waiting.clear()
    this.#port = port
    port.onmessage = ({ data }) => {
      const { text, canvas } = typeof data === 'string' ? { text: data, canvas: undefined } : data
      void this.#receive(readJson(this.#translate(text)) as PortMessage, port, canvas)
    }
  }

  /** Calls the client. Fails when the client fails; waits for ever when it has no handler. */
  call(channel: string, method: string, args: unknown = null): Promise<unknown> {
    const id = this.#nextId++
    return new Promise((resolve, reject) => {
      this.#waiting.set(id, { resolve, reject })
      this.#send(this.#port, { t: 'call', id, channel, method, args })
    })
  }

  async #receive(message: PortMessage, port: MessagePort, canvas?: OffscreenCanvas): Promise<void> {
    if (message.t === 'hello') {
      this.#send(port, { t: 'welcome', ...this.#handlers.facts() })
      this.#handlers.opened()
    } else if (message.t === 'texture') {
      this.#handlers.texture(message.id, message.place, canvas)
    } else if (message.t === 'answer') {
      this.#waiting.get(message.id)?.resolve(message.value)
      this.#waiting.delete(message.id)
    } else if (message.t === 'error') {
      this.#waiting.get(message.id)?.reject(new Error(message.message))
      this.#waiting.delete(message.id)
    } else if (message.t === 'call') {
      const { id, channel, method, args } = message
      try {
        const value = await this.#handlers.call(channel, method, args)
        this.#send(port, { t: 'answer', id, value: value ?? null })
      } catch (error) {
        this.#send(port, { t: 'error', id, message: error instanceof Error ? error.message : String(error) })
      }
    }
  }

  #send(port: MessagePort | null, message: PortMessage): void {
    port?.postMessage(this.#translate(writeJson(message)))
  }

  #translate(text: string): string {
    return this.#handlers.translate?.(text) ?? text
  }
}
