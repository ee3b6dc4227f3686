import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { CurrentRoom } from '../session/current_room'
import { AppContextHolder } from './app_context_holder'
import { AppRouter } from './app_router'
import { type AddressSource, launchWebPage } from './launch_web_page'
import { type ParsedLink, parseLink } from './parsed_link'

interface LinkOptions {
  openEndedRoom?: boolean
  source?: AddressSource
}

type OpenLink = (context: PageContext, parameters: URLSearchParams, options: LinkOptions) => void

/** What a link may name as its "pname", and what that opens. A number that is none opens nothing. */
const links: Readonly<Record<string, OpenLink>> = {
  personalhome(context, parameters) {
    const uid = intOf(parameters, 'user')
    if (uid) AppRouter.openUserProfile(context, uid)
  },
  open_live(context, parameters, { openEndedRoom = true }) {
    const hostUid = intOf(parameters, 'user')
    if (hostUid === null) return
    const source = parameters.get('from') ?? ''
    AppRouter.openLiveRoom(context, parameters.get('live'), source, { hostUid, openEndedRoom })
  },
  web(context, parameters, { source = 'elsewhere' }) {
    const options = { source, needAtom: true, onHostCall: openLinkFromHostCall }
    void launchWebPage(context, parameters.get('url'), options)
  },
  message: openMessagesTab,
  invite_activity(context, parameters) {
    const anchorId = intOf(parameters, 'live')
    if (anchorId === null) return
    // One panel over another would have to be closed twice.
    if (context.navigator.top?.name === 'bindAnchor') context.navigator.top.close()
    AppRouter.openPage(context, 'bindAnchor', { anchorId })
  },
}

/** Links come from outside: "constructor" is none. */
function pageOf({ parameters }: ParsedLink): OpenLink | undefined {
  const name = parameters.get('pname') ?? ''
  return Object.hasOwn(links, name) ? links[name] : undefined
}

/** Whether a link names something that this app has. A button for any other would be dead. */
export function canOpenLink(link: string): boolean {
  return pageOf(parseLink(link)) !== undefined
}

/** Opens what a link names, if this app has it. */
export function openSchemeLink(
  context: PageContext,
  link: string | null | undefined,
  options: LinkOptions = {},
): void {
  if (!link) return
  const parsed = parseLink(link)
  pageOf(parsed)?.(context, parsed.parameters, options)
}

/** Whoever is live or in the middle of something stays there, and reads them over it. */
function openMessagesTab(context: PageContext): void {
  const { mustStay, top } = context.navigator
  if (shared(CurrentRoom).broadcastRoom || mustStay) {
    if (top?.name !== 'messageSheet') AppRouter.openPage(context, 'messageSheet')
  } else {
    AppRouter.popToMain(context)
    AppEventBus.fire(new ShowMessagesTabEvent())
  }
}

/** Opens the link that a web page sent, whatever it calls it. */
export function openLinkFromHostCall(_method: string, args: unknown): void {
  const context = shared(AppContextHolder).homeContext
  if (context && typeof args === 'string') openSchemeLink(context, args)
}

/** Links come from outside: a number that is none is logged and gives null. */
function intOf(parameters: URLSearchParams, name: string): number | null {
  const text = parameters.get(name) ?? ''
  const value = /^\d+$/.test(text) ? Number(text) : Number.NaN
  if (Number.isSafeInteger(value)) return value
  logInfo(`lorvan == bad link: its "${name}" is no number`)
  return null
}
