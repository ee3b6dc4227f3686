import { isOwnSchemeUrl } from '../../app/router/parsed_link'
import { canOpenLink, openSchemeLink } from '../../app/router/scheme_link'
import { openWebPage } from '../../app/router/web_page'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { PopupEntry } from '../../net/live/popup_entry_reply'
import { withQuery } from '../../net/url_builder'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import type { LiveRoom } from '../live_room'

export class RoomActivityBannerState extends PageState {
  constructor(
    parent: PageState | PageContext,
    private readonly room: LiveRoom,
  ) {
    super(parent)
  }

  /** Those with a picture, and without what would lead to a page that does not exist. */
  shownOf(entries: readonly PopupEntry[]): PopupEntry[] {
    return entries.filter(entry => {
      const target = this.#targetOf(entry)
      return entry.img && (!isOwnSchemeUrl(target) || canOpenLink(target))
    })
  }

  readonly trackShown = ({ link: url }: PopupEntry): void => {
    AnalyticsTracker.trackClick({ eid: 'live_e_activity_show', ...this.#place, url })
  }

  readonly openEntry = (entry: PopupEntry): void => {
    let target = this.#targetOf(entry)
    if (!target) return
    const { liveId, hostUid } = this.room
    if (isOwnSchemeUrl(target)) {
      target += `&live=${hostUid}`
      openSchemeLink(this.context, target, { source: 'platform' })
    } else {
      const address = withQuery(target, `liveuid=${hostUid}&liveid=${liveId}`)
      void openWebPage(this.context, address, { halfDisplay: entry.half })
    }
    AnalyticsTracker.trackClick({ eid: 'live_e_activity_click', ...this.#place, url: target })
  }

  get #place() {
    return { live_id: this.room.liveId, live_uid: this.room.hostUid }
  }

  #targetOf({ schema_url_anchor, schema_url_user }: PopupEntry): string {
    return (this.room.isOwn ? schema_url_anchor : schema_url_user) ?? ''
  }
}
