import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/page_views'
import { LongList } from '../ui/lists/long_list'
import { BannerCarousel } from '../ui/pagers/banner_carousel'
import type { PagerController } from '../ui/pagers/pager_controller'
import { ScreenMetrics } from '../ui/screen_metrics'
import { HallListController } from './hall_list_controller'
import { LiveGridRow } from './live_grid_row'
import { LiveListFrame } from './live_list_frame'

/** All live rooms, two a row, below the hall's pictures. */
export const HallLiveList = observer(function HallLiveList(props: { pager: PagerController; place: number }) {
  const state = usePageState(parent => new HallListController(parent, props.pager, props.place))
  const { banners } = state.feed
  return (
    <LiveListFrame loader={state} emptyText="精彩的直播内容正在路上，请耐心等待">
      {banners.length > 0 && (
        <BannerCarousel
          key={banners.map(banner => banner.image).join()}
          banners={banners}
          onTap={state.openBanner}
          position="hall"
        />
      )}
      <LongList rows={state.rows} rowKey={(_, row) => row} rowHeight={(ScreenMetrics.windowWidth - 5) / 2}>
        {(lives, row) => (
          <LiveGridRow lives={lives} first={row * 2} onTap={state.openRoom} expose={state.expose} />
        )}
      </LongList>
    </LiveListFrame>
  )
})
