import { pause } from '../platform/deferred'
import { type HostCallHandler, hostPort } from '../platform/host/host_port'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('kadu.launcher.bridge')

/** The web page needs this long to close before the client may show what it asked for. */
const CLOSING = 300
/** A host need not answer: whoever waits for a page goes on by then. */
const LAUNCHING = 2000

export interface LaunchOptions {
  /** Takes what the web page asks of the client: "JumpPage" with a link, "Payment" with a product. */
  onHostCall: HostCallHandler
  /** Whether the host adds its common parameters to the address. */
  needAtom: boolean
  /** A page over the lower part of the screen only. */
  halfDisplay?: boolean
}

/** The host's own web page, in which it shows help, rules, activities and payments over the client. */
export class WebPageLauncher {
  static #removeHandler: (() => void) | null = null

  /** False, without asking the host, for everything but web addresses. */
  static async canLaunch(url: string | null | undefined): Promise<boolean> {
    if (!url || !isWebAddress(url)) return false
    return (await channel.invoke('canLaunch', { url })) === true
  }

  /** The calls of the page opened last reach its handler until `closeWebView`. */
  static async launch(
    url: string,
    { onHostCall, needAtom, halfDisplay = false }: LaunchOptions,
  ): Promise<boolean> {
    WebPageLauncher.#removeHandler = channel.setHandler((method, args) => {
      // An iPhone stops the clocks of a web view that the page covers.
      if (method !== 'JumpPage') return void onHostCall(method, args)
      WebPageLauncher.closeWebView()
      setTimeout(() => onHostCall(method, args), CLOSING)
    })
    const launched = channel.invoke('launch', {
      url,
      needAtom,
      halfDisplay,
      useSafariVC: isWebAddress(url),
      enableJavaScript: false,
      enableDomStorage: false,
      universalLinksOnly: false,
      headers: {},
    })
    return (await Promise.race([launched, pause(LAUNCHING)])) !== false
  }

  static closeWebView(): void {
    WebPageLauncher.#removeHandler?.()
    channel.send('closeWebView')
  }

  /** Hands the open page a message. Only an iOS host passes it on. */
  static sendJSMap(message: Record<string, unknown>): void {
    if (hostPort.facts.platform === 'ios') channel.send('sendJSMap', message)
  }
}

function isWebAddress(url: string): boolean {
  return url.startsWith('http://') || url.startsWith('https://')
}
