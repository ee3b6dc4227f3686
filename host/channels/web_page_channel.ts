import type { Host } from '../host'
import { addFacts } from '../page_facts'
import { element } from '../phone/element'
import type { HostScreen } from '../phone/phone'
import { readUrl } from '../read_url'
import { addressOf, type HostChannel } from './channel'

const name = 'kadu.launcher.bridge'
let page: HostScreen | null = null
let frame: HTMLIFrameElement | null = null

/** Tells the open page what became of its payment. */
export const tellPage = (message: unknown) => frame?.contentWindow?.postMessage(message, location.origin)

/** Agreements, help and the like are found by the paths under which the operators' own sites have them. */
const articles: [RegExp, string][] = [
  [/about-us.*&id=2$/, 'privacy'],
  [/about-us.*&id=3$/, 'recharge'],
  [/about-us.*&id=5$/, 'broadcasting'],
  [/about-us.*#\/?answer/, 'agreement'],
  [/about-us/, 'about'],
  [/help-feedback/, 'help'],
  [/contract|disclaimer|agreementList/, 'carrier'],
]

/** Pages of other sites stay outside: a page of this host is shown instead. */
function shownAddress(url: string): string {
  const article = articles.find(([pattern]) => pattern.test(url))?.[1]
  if (!article && new URL(url).origin === location.origin) return url
  return addressOf(`host/web/${article ?? 'page'}`)
}

/** A page may ask for a place in the client, `parent.postMessage({ jump: "lorvan://…" }, origin)`, or `pay` a product. */
function listen(host: Host, frame: HTMLIFrameElement): () => void {
  const receive = (event: MessageEvent) => {
    if (event.source !== frame.contentWindow) return
    const { jump, pay } = event.data ?? {}
    if (typeof jump === 'string') void host.callClient(name, 'JumpPage', jump)
    if (pay) void host.callClient(name, 'Payment', pay)
  }
  window.addEventListener('message', receive)
  return () => window.removeEventListener('message', receive)
}

export const webPageHostChannel: HostChannel = {
  name,
  methods: {
    canLaunch: (_, args) => readUrl(args.text('url')) !== null,
    launch: (host, args) => {
      page?.close()
      const address = shownAddress(args.text('url'))
      frame = element('iframe', {
        className: 'page',
        src: args.flag('needAtom') ? addFacts(address, host) : address,
        title: '网页',
      })
      const screen = host.screens.open('星澜直播', frame, args.flag('halfDisplay') ? 'half' : 'full')
      page = screen
      const stop = listen(host, frame)
      void screen.closed.then(stop)
      return true
    },
    closeWebView: () => page?.close(),
    sendJSMap: (_, args) => tellPage(args.whole),
  },
}
