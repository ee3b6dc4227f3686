import { present } from '../../models/record'
import type { BannerItem } from '../../net/hall/hall_item'
import type { PageContext } from '../../platform/pages/page_state'
import { AppRouter } from './app_router'
import { isOwnSchemeUrl } from './parsed_link'
import { canOpenLink, openSchemeLink } from './scheme_link'
import { openWebPage } from './web_page'

/** A picture, and where a tap leads: nowhere with an empty link. */
export interface Banner {
  image: string
  link: string
}

/** The pictures of a carousel, without those whose link into the app leads nowhere. */
export function bannersOf(carousel: BannerItem | null | undefined): Banner[] {
  return present(carousel?.ticker).filter((ticker): ticker is Banner => {
    if (!ticker.image || ticker.link === null) return false
    return !isOwnSchemeUrl(ticker.link) || canOpenLink(ticker.link)
  })
}

/** A link into the app opens there, any other as a web page, which may send the user on. */
export function openBanner(context: PageContext, link: string): void {
  if (isOwnSchemeUrl(link)) openSchemeLink(context, link, { source: 'platform' })
  else
    void openWebPage(context, link, { onHostCall: (method, args) => takeWebPageCall(context, method, args) })
}

function takeWebPageCall(context: PageContext, method: string, args: unknown): void {
  if (method !== 'JumpPage' || typeof args !== 'string' || !context.mounted) return
  if (args === 'hallLive') AppRouter.resetToMain(context)
  else if (args === 'discovery') AppRouter.resetToDiscovery(context)
  else openSchemeLink(context, args)
}
