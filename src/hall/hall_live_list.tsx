import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/pages/page_views'
import { LongList } from '../ui/lists/long_list'
import { PagedListView } from '../ui/lists/paged_list_view'
import { BannerCarousel } from '../ui/pagers/banner_carousel'
import type { PagerController } from '../ui/pagers/pager_controller'
import { ScreenMetrics } from '../ui/screen_metrics'
import { HallListController } from './hall_list_controller'
import { LiveGridRow } from './live_grid_row'

/** All live rooms, two a row, below the hall's pictures. */
export const HallLiveList = observer(function HallLiveList(props: { pager: PagerController; place: number }) {
  const state = usePageState(parent => new HallListController(parent, props.pager, props.place))
  const { list, banners, rows, openRoom, openBanner, expose } = state
  return (
    <PagedListView
      list={list}
      picture="live_empty2"
      emptyText="精彩的直播内容正在路上，请耐心等待"
      head={
        banners.length > 0 && (
          <BannerCarousel
            key={banners.map(banner => banner.image).join()}
            banners={banners}
            onTap={openBanner}
            position="hall"
          />
        )
      }
    >
      <LongList
        rows={rows}
        rowKey={([first]) => first?.info.userInfo.id ?? ''}
        rowHeight={(ScreenMetrics.windowWidth - 5) / 2}
      >
        {(lives, row) => <LiveGridRow lives={lives} first={row * 2} onTap={openRoom} expose={expose} />}
      </LongList>
    </PagedListView>
  )
})
