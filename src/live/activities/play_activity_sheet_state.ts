import { createElement } from 'react'
import { AppRouter } from '../../app/router/app_router'
import { tellUnopened } from '../../app/router/launch_web_page'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { PlayActivity } from '../../net/live/play_activity'
import { UrlBuilder } from '../../net/url_builder'
import { type PageContext, PageState } from '../../platform/page_state'
import { webOriginOf } from '../../ui/web/js_bridge_messenger'
import type { ActivitiesState } from './activities_layer'
import { H5Popup } from './h5_popup'

export class PlayActivitySheetState extends PageState {
  constructor(
    parent: PageState | PageContext,
    readonly activities: ActivitiesState,
  ) {
    super(parent)
  }

  /** The sheet gives way to the activity's own page. */
  readonly openActivity = this.latest(async (wait, play: PlayActivity) => {
    const { room } = this.activities
    const { play_id, play_url } = play
    void this.activities.markOpened(play)
    const place = { live_id: room.liveId, live_uid: room.hostUid }
    AnalyticsTracker.trackClick({ eid: 'live_play_click', play_id, ...place })
    if (!play_url) return
    const address = `${play_url}${play_url.includes('?') ? '&' : '?'}liveid=${room.liveId}&live_ownerid=${room.hostUid}`
    const url = await wait(UrlBuilder.withCommonParams(address).catch(() => ''))
    if (!webOriginOf(url)) return tellUnopened(this.context)
    this.context.route.close()
    this.activities.show(() => createElement(H5Popup, { room, url, playId: play_id ?? 0 }), {
      barrierColor: 'transparent',
    })
  })

  readonly openShare = (): void => {
    const { room, context } = this.activities
    this.context.route.close()
    AppRouter.openPage(context, 'share', { uid: room.hostUid, liveId: room.liveId })
  }
}
