import { type LaunchOptions, WebPageLauncher } from '../../channels/web_page_launcher'
import type { HostCallHandler } from '../../platform/host/host_port'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { showToast } from '../../ui/dialogs/toast'
import { parseLink } from './parsed_link'

/** Who gave the address of a web page: the platform's services, or another app, a chat, a notification, a web page. */
export type AddressSource = 'platform' | 'elsewhere'

interface WebPageLaunch extends LaunchOptions {
  source: AddressSource
}

const { VITE_PLATFORM_SITES } = import.meta.env

/** One of the platform's own sites, over a safe line, or the server that gives out the client. */
function isPlatformSite(url: string): boolean {
  if (url.startsWith(`${location.origin}/`)) return true
  // Read as a text: a host may take an odd address for another site than the browser does.
  const host = /^https:\/\/([a-z\d.-]+)(?:[/?#]|$)/i.exec(url)?.[1]?.toLowerCase()
  const sites = VITE_PLATFORM_SITES.split(',').filter(Boolean)
  return !!host && sites.some((site: string) => host === site || host.endsWith(`.${site}`))
}

/**
 * Opens an address in the host's web page. Only the platform's own pages learn who the user is, and may sell: those
 * that its services name, and of all others those on its own sites. The user is told when it does not open: a tap must
 * not end in silence. Over whoever has left the page meanwhile nothing comes up.
 */
export async function launchWebPage(
  context: PageContext,
  url: string | null | undefined,
  { source, needAtom, onHostCall, ...look }: WebPageLaunch,
): Promise<void> {
  if (!url) return
  const isStillHere = context.markPlace()
  const isOwn = source === 'platform' || isPlatformSite(url)
  const onCall = isOwn ? onHostCall : hearStranger(context, onHostCall)
  try {
    const canLaunch = await WebPageLauncher.canLaunch(url)
    if (!(await isStillHere())) return
    if (
      canLaunch &&
      (await WebPageLauncher.launch(url, { ...look, needAtom: needAtom && isOwn, onHostCall: onCall }))
    )
      return
  } catch (error) {
    logInfo(`lorvan == web page: ${error}`)
  }
  tellUnopened(context)
}

/**
 * Takes what a page asks for that is not the platform's own. It may not sell. It leads on once, and to no further web
 * page, until somebody has touched the client again: it could open itself without end. Touches of the page stay there.
 */
function hearStranger(context: PageContext, onHostCall: HostCallHandler): HostCallHandler {
  let [isTouched, hasLed] = [false, false]
  const touched = () => {
    isTouched = true
  }
  window.addEventListener('pointerdown', touched, { capture: true, once: true })
  return (method, args) => {
    if (method === 'Payment' || (hasLed && !isTouched)) return
    hasLed = true
    const leadsToWebPage = typeof args === 'string' && parseLink(args).parameters.get('pname') === 'web'
    if (leadsToWebPage && !isTouched) tellUnopened(context)
    else onHostCall(method, args)
  }
}

export function tellUnopened(context: PageContext): void {
  showToast('页面打开失败，请稍后再试', context)
}
