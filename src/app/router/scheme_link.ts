import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/page_state'
import { shared } from '../../platform/shared'
import { CurrentRoom } from '../session/current_room'
import { AppContextHolder } from './app_context_holder'
import { AppRouter } from './app_router'
import { type AddressSource, launchWebPage } from './launch_web_page'

export interface ParsedLink {
  /** "" where the link names none. */
  scheme: string
  parameters: URLSearchParams
}

/** Whether a text is a link into this app. */
export function isOwnSchemeUrl(text: string | null | undefined): boolean {
  return !!text && (text.startsWith('lorvan') || text.startsWith('kadu'))
}

/** Own links carry their parameters where other addresses have a host: lorvan://pname=open_live&live=5. */
export function parseLink(link: string): ParsedLink {
  const address = isOwnSchemeUrl(link) ? link.replace(/^(lorvan|kadu):\/\//, '$&?') : link
  const [beforeFragment = ''] = address.split('#', 1)
  const start = beforeFragment.indexOf('?')
  // With its "?", as a text without one would lose a second one.
  const query = start < 0 ? '' : beforeFragment.slice(start)
  return { scheme: /^([a-z][a-z\d+.-]*):/i.exec(address)?.[1] ?? '', parameters: new URLSearchParams(query) }
}

const LINKS = ['personalhome', 'open_live', 'invite_activity', 'web', 'message']

/** Whether a link names something that this app has. A button for any other would be dead. */
export function canOpenLink(link: string): boolean {
  return LINKS.includes(parseLink(link).parameters.get('pname') ?? '')
}

/** Opens what a link names. One without a known "pname", or with a number that is none, opens nothing. */
export function openSchemeLink(
  context: PageContext,
  link: string | null | undefined,
  { openEndedRoom = true, source = 'elsewhere' }: { openEndedRoom?: boolean; source?: AddressSource } = {},
): void {
  if (!link) return
  const { parameters } = parseLink(link)
  switch (parameters.get('pname')) {
    case 'personalhome': {
      const uid = intOf(parameters, 'user')
      if (uid) AppRouter.openUserProfile(context, uid)
      break
    }
    case 'open_live': {
      const hostUid = intOf(parameters, 'user')
      if (hostUid === null) break
      const source = parameters.get('from') ?? ''
      AppRouter.openLiveRoom(context, parameters.get('live'), source, { hostUid, openEndedRoom })
      break
    }
    case 'web':
      void launchWebPage(context, parameters.get('url'), {
        source,
        needAtom: true,
        onHostCall: openLinkFromHostCall,
      })
      break
    case 'message':
      openMessagesTab(context)
      break
    case 'invite_activity': {
      const anchorId = intOf(parameters, 'live')
      if (anchorId === null) break
      // One panel over another would have to be closed twice.
      if (context.navigator.top?.name === 'bindAnchor') context.navigator.top.close()
      AppRouter.openPage(context, 'bindAnchor', { anchorId })
      break
    }
  }
}

/** Whoever is live stays there, and reads them over the room. */
function openMessagesTab(context: PageContext): void {
  if (shared(CurrentRoom).broadcastRoom) AppRouter.openPage(context, 'messageSheet')
  else {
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
