import type { Host } from '../host'
import { element } from '../phone/element'
import type { HostScreen } from '../phone/phone'
import { addressOf } from './base_channel'
import type { HostChannel } from './channel'

const name = 'kadu.launcher.bridge'
let page: HostScreen | null = null

/** Pages of other sites stay outside: a page of this host stands for them. */
function shownAddress(url: string): string {
  const { origin, pathname, searchParams } = new URL(url)
  if (origin === location.origin) return url
  const article = /about-us/.test(pathname) ? (/id=2$/.test(url) ? 'privacy' : 'agreement') : null
  const carrier = /contract|disclaimer|agreementList/.test(pathname) ? 'carrier' : null
  const title = searchParams.get('title') ?? ''
  return addressOf(`host/web/${article ?? carrier ?? 'page'}?title=${encodeURIComponent(title)}`)
}

/** A page may ask for a place in the client: `parent.postMessage({ jump: "lorvan://…" }, origin)`. */
function listen(host: Host, frame: HTMLIFrameElement): () => void {
  const receive = (event: MessageEvent) => {
    if (event.source === frame.contentWindow && typeof event.data?.jump === 'string') {
      void host.callClient(name, 'JumpPage', event.data.jump)
    }
  }
  window.addEventListener('message', receive)
  return () => window.removeEventListener('message', receive)
}

export const webPageHostChannel: HostChannel = {
  name,
  methods: {
    canLaunch: (_, args) => URL.canParse(args.text('url')),
    launch: (host, args) => {
      page?.close()
      const frame = element('iframe', {
        className: 'page',
        src: shownAddress(args.text('url')),
        title: '网页',
      })
      const screen = host.screens.open('星澜直播', frame, args.flag('halfDisplay') ? 'half' : 'full')
      page = screen
      const stop = listen(host, frame)
      void screen.closed.then(stop)
      return true
    },
    closeWebView: () => page?.close(),
    sendJSMap: () => null,
  },
}
