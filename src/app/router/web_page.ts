import { getServiceUrl } from '../../channels/base_channel'
import type { HostCallHandler } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { type AddressSource, launchWebPage, tellUnopened } from './launch_web_page'
import { openLinkFromHostCall } from './scheme_link'
import { payForWebPage } from './web_payment'

interface WebPageOptions {
  source?: AddressSource
  /** Whether the host adds its common parameters to the address. */
  needAtom?: boolean
  /** A page over the lower part of the screen only. */
  halfDisplay?: boolean
  /** Takes what the web page asks of the client, instead of `handleWebHostCall`. */
  onHostCall?: HostCallHandler
}

/** Opens a web address in the host's own web page. Anything but http and https opens nothing. */
export async function openWebPage(
  context: PageContext,
  url: string | null | undefined,
  {
    source = 'platform',
    needAtom = true,
    halfDisplay = false,
    onHostCall = handleWebHostCall,
  }: WebPageOptions = {},
): Promise<void> {
  await launchWebPage(context, url, { source, needAtom, halfDisplay, onHostCall })
}

/** Opens the web page whose address the host knows by this name. */
export async function openServicePage(context: PageContext, key: string): Promise<void> {
  const isStillHere = context.markPlace()
  const url = await getServiceUrl(key).catch(() => null)
  if (!(await isStillHere())) return
  if (url) await openWebPage(context, url)
  else tellUnopened(context)
}

/** Opens the links that a web page sends, and sells what it offers. */
export function handleWebHostCall(method: string, args: unknown): void {
  if (method === 'JumpPage') openLinkFromHostCall(method, args)
  if (method === 'Payment') payForWebPage(args)
}
