import { observable } from 'mobx'
import { type RecordOf, readRecord, record, text } from '../../models/record'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { FrameTouches } from './frame_touches'

/** What a web page asks for: an action, and what it needs. */
const JsMessage = record({ message: text.or(''), data: text.or('') }).orText()
export type JsMessage = RecordOf<typeof JsMessage>

/** So long after it has loaded, in milliseconds, a page goes without the touch that opened it. */
const SETTLES = 500
/** So many letters may a page say in a second, each text with a thousand more: it could keep the client listening. */
const MOST_SAID = 1_000_000

/** Null for anything but a web address. */
export function webOriginOf(url: string): string | null {
  try {
    const { protocol, origin } = new URL(url)
    return /^https?:$/.test(protocol) ? origin : null
  } catch {
    return null
  }
}

/**
 * Loads a web page into a frame and talks with it as with a stranger. The page sees nothing of the client; it may post
 * texts, of which the well-formed ones reach `onMessage`, and gets texts back.
 */
export class JsBridgeMessenger extends PageState {
  @observable accessor pageLoaded = false
  @observable accessor failed = false
  /** Counts the tries: each has a frame of its own. */
  @observable accessor tries = 0
  frame: HTMLIFrameElement | null = null
  readonly touches = new FrameTouches(this, this)
  #loadedAt = Number.POSITIVE_INFINITY
  #said = 0
  readonly #origin: string | null

  constructor(
    parent: PageState | PageContext,
    readonly url: string,
    private readonly onMessage: (message: JsMessage) => void,
  ) {
    super(parent)
    this.#origin = webOriginOf(url)
  }

  /** In its own frame, a page of the client's own site would see the client: it gets no site at all. */
  get hasOwnSite(): boolean {
    return this.#origin !== location.origin
  }

  /** Whether a touch may be meant for the page, and not for what was there before it. */
  get hasSettled(): boolean {
    return performance.now() - this.#loadedAt >= SETTLES
  }

  protected override start(): void {
    void this.load()
    const listen = (event: MessageEvent) => this.#receive(event)
    window.addEventListener('message', listen)
    this.own(() => window.removeEventListener('message', listen))
    this.touches.begin()
    this.every(1000, () => {
      this.#said = 0
    })
    this.own(onNetworkBack(() => void (this.failed && this.load())))
  }

  readonly load = this.latest(async wait => {
    this.tries++
    this.pageLoaded = false
    this.#loadedAt = Number.POSITIVE_INFINITY
    this.failed = this.#origin === null
    if (this.failed) return
    // A frame says that it has loaded when it shows the browser's own complaint, too.
    const asked = fetch(this.url, { method: 'HEAD', mode: 'no-cors' })
    this.failed = !(await wait(
      asked.then(
        () => true,
        () => false,
      ),
    ))
  })

  /** A page that has led its frame to the client's own site would see what the client has stored: it is closed. */
  readonly onLoaded = (): void => {
    const seen = this.frame?.contentDocument
    // What could not be loaded leaves an empty page of ours in some web views, and some hosts let the client into all.
    const isOwn = seen?.location.origin === location.origin
    if (this.hasOwnSite && isOwn) this.context.route.close()
    else {
      this.pageLoaded = true
      this.#loadedAt = Math.min(this.#loadedAt, performance.now())
    }
  }

  /** The page gets nothing that others may not read: it may have gone on to another site. */
  send(message: string): void {
    this.frame?.contentWindow?.postMessage(message, '*')
  }

  #receive(event: MessageEvent): void {
    const { source, origin } = event
    // The client's own, or its host's.
    if (origin === location.origin || this.failed) return
    this.#said += 1000
    const isPage = source && source === this.frame?.contentWindow && this.#isPage(origin)
    // What nobody reads need not be unpacked.
    const text = isPage && typeof event.data === 'string' ? event.data : ''
    this.#said += text.length
    if (this.#said > MOST_SAID) {
      // Its frame goes at once, the page around it slides away.
      this.failed = true
      this.context.route.close()
    }
    const message = text && !this.failed ? readRecord(JsMessage, text) : null
    if (message?.message) this.onMessage(message)
  }

  /** A page may have been sent on to the safe address of its site. */
  #isPage(origin: string): boolean {
    if (!this.hasOwnSite) return origin === 'null'
    return origin === this.#origin || origin === this.#origin?.replace('http:', 'https:')
  }
}
