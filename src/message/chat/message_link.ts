import type { AddressSource } from '../../app/router/launch_web_page'
import { isOwnSchemeUrl } from '../../app/router/parsed_link'
import { canOpenLink, openSchemeLink } from '../../app/router/scheme_link'
import { openWebPage } from '../../app/router/web_page'
import type { PageContext } from '../../platform/pages/page_state'

/** Opens what a message leads to: a page of the app, or one of the web. */
export function openMessageLink(context: PageContext, link: string, source: AddressSource): void {
  if (isOwnSchemeUrl(link) || canOpenLink(link))
    openSchemeLink(context, link, { openEndedRoom: false, source })
  else void openWebPage(context, link, { source })
}
