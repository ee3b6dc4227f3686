import { type Deferred, deferred } from '../deferred'
import type { Box } from './boxes'
import { readJson, writeJson } from './port_text'

/**
 * The one road between the client and its host: JSON texts in both directions.
 *
 *   client → host   { t: 'hello', version }                          opens the talk, and ends that of a client before
 *   host → client   { t: 'welcome', platform, insets, … }            the host's facts; calls wait until it came
 *   both ways       { t: 'call', id, channel, method, args }
 *   both ways       { t: 'answer', id, value } | { t: 'error', id, message }
 *   client → host   { t: 'texture', id, place }                      where a picture of the host can be seen
 *
 * A native host draws its pictures (streams, cameras, players) beneath the client's page, whose own ground it makes
 * transparent: the page opens where a picture is. `place` says where, again at each change, and is null while nobody
 * can see the picture:
 *
 *   { left, top, width, height,                the picture's box
 *     fit: 'cover' | 'contain',                whether it fills the box and is cut off, or is shown whole in its middle
 *     clip: { left, top, width, height } }     the part of the box that can be seen; nothing is drawn outside it
 *
 * All in CSS pixels from the page's upper left corner. Of two pictures the one with the higher id lies above.
 */
export type PortMessage =
  | { t: 'hello'; version: number }
  | ({ t: 'welcome' } & HostFacts)
  | { t: 'call'; id: number; channel: string; method: string; args: unknown }
  | { t: 'answer'; id: number; value: unknown }
  | { t: 'error'; id: number; message: string }
  | { t: 'texture'; id: number; place: TexturePlace | null }

/** What the host tells of itself when the talk begins. Insets are in CSS pixels. */
export interface HostFacts {
  platform: 'android' | 'ios'
  insets: { top: number; bottom: number }
  /** A host that could draw into the client's canvases draws beneath the page all the same. */
  drawsBeneath?: boolean
}

export type PictureFit = 'cover' | 'contain'

export interface TexturePlace extends Box {
  fit: PictureFit
  clip: Box
}

/** Carries the texts. A canvas can only travel where the host is a page of the same browser. */
export interface PortTransport {
  /** False for a native host, which draws its pictures itself, beneath the page. */
  carriesCanvas?: boolean
  send(text: string, canvas?: OffscreenCanvas): void
  receive: (text: string) => void
}

/** How many calls a channel keeps for its first handler, the latest ones. */
const MOST_EARLY = 100

export class HostError extends Error {
  override name = 'HostError'
}

export type HostCallHandler = (method: string, args: unknown) => unknown

export class HostPort {
  facts: HostFacts = { platform: 'android', insets: { top: 0, bottom: 0 } }

  #transport: PortTransport | null = null
  #waiting: (() => void)[] = []
  #welcomed = deferred<HostFacts>()
  #open = false
  /** The host may still answer calls of a client before, whose numbers must not come again. */
  #nextId = Date.now()
  #calls = new Map<number, Deferred<unknown>>()
  #handlers = new Map<string, HostCallHandler>()
  #early = new Map<string, (() => void)[]>()

  /** Starts the handshake; completes when the host has answered it. */
  connect(transport: PortTransport): Promise<HostFacts> {
    this.#transport = transport
    transport.receive = text => this.#receive(readJson(text) as PortMessage)
    transport.send(writeJson({ t: 'hello', version: 1 }))
    return this.#welcomed.promise
  }

  /** A call before the handshake waits for it. Fails with a `HostError` when the host refuses or fails. */
  call(channel: string, method: string, args: unknown = null): Promise<unknown> {
    const id = this.#nextId++
    const answer = deferred<unknown>()
    this.#calls.set(id, answer)
    this.#send({ t: 'call', id, channel, method, args })
    return answer.promise
  }

  /**
   * Sets the one handler of a channel's host calls. Calls that came before the first handler wait for it.
   * Gives back a function that removes this handler, and only this one.
   */
  handle(channel: string, handler: HostCallHandler): () => void {
    this.#handlers.set(channel, handler)
    const early = this.#early.get(channel)
    this.#early.delete(channel)
    for (const run of early ?? []) run()
    return () => {
      if (this.#handlers.get(channel) === handler) this.#handlers.set(channel, () => null)
    }
  }

  get carriesCanvas(): boolean {
    return (this.#transport?.carriesCanvas && !this.facts.drawsBeneath) ?? false
  }

  /** Tells the host where its picture lies; hands it a canvas where the transport can carry one. */
  placeTexture(id: number, place: TexturePlace | null, canvas?: OffscreenCanvas): void {
    this.#send({ t: 'texture', id, place }, canvas)
  }

  #send(message: PortMessage, canvas?: OffscreenCanvas): void {
    if (this.#open) this.#transport?.send(writeJson(message), canvas)
    else this.#waiting.push(() => this.#transport?.send(writeJson(message), canvas))
  }

  #receive(message: PortMessage): void {
    if (message.t === 'welcome') {
      const { t: _, ...facts } = message
      this.facts = facts
      this.#open = true
      for (const send of this.#waiting.splice(0)) send()
      this.#welcomed.resolve(facts)
    } else if (message.t === 'answer') {
      this.#calls.get(message.id)?.resolve(message.value)
      this.#calls.delete(message.id)
    } else if (message.t === 'error') {
      this.#calls.get(message.id)?.reject(new HostError(message.message))
      this.#calls.delete(message.id)
    } else if (message.t === 'call') {
      void this.#answer(message)
    }
  }

  async #answer(call: PortMessage & { t: 'call' }): Promise<void> {
    const handler = this.#handlers.get(call.channel)
    if (!handler) {
      const early = this.#early.get(call.channel) ?? []
      this.#early.set(call.channel, [...early, () => void this.#answer(call)].slice(-MOST_EARLY))
      return
    }
    try {
      const value = await handler(call.method, call.args)
      this.#send({ t: 'answer', id: call.id, value: value ?? null })
    } catch (error) {
      this.#send({ t: 'error', id: call.id, message: String(error) })
    }
  }
}

export const hostPort = new HostPort()

interface NativeWindow extends Window {
  /** Injected by the host on Android. */
  lvliveHost?: { postMessage(text: string): void }
  /** Injected by the web view on iOS. */
  webkit?: { messageHandlers?: { lvliveHost?: { postMessage(text: string): void } } }
  /** The host runs this with each of its texts. */
  lvliveReceive?: (text: string) => void
}

/**
 * Finds the host: a native one that put its object into this window, else the page around this frame, which
 * answers "lvlive-client" with a message port.
 */
export function findTransport(): Promise<PortTransport> {
  const own = window as NativeWindow
  const native = own.lvliveHost ?? own.webkit?.messageHandlers?.lvliveHost
  if (native) {
    const transport: PortTransport = { send: text => native.postMessage(text), receive: () => {} }
    own.lvliveReceive = text => transport.receive(text)
    return Promise.resolve(transport)
  }
  return new Promise(found => {
    const listen = (event: MessageEvent) => {
      const port = event.ports[0]
      if (event.origin !== location.origin || event.data !== 'lvlive-host' || !port) return
      window.removeEventListener('message', listen)
      const transport: PortTransport = {
        carriesCanvas: true,
        send: (text, canvas) => port.postMessage(canvas ? { text, canvas } : text, canvas ? [canvas] : []),
        receive: () => {},
      }
      port.onmessage = message => transport.receive(message.data)
      found(transport)
    }
    window.addEventListener('message', listen)
    window.parent.postMessage('lvlive-client', location.origin)
  })
}
