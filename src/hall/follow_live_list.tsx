import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/pages/page_views'
import { LongList } from '../ui/lists/long_list'
import { PagedListView } from '../ui/lists/paged_list_view'
import type { PagerController } from '../ui/pagers/pager_controller'
import { ScreenMetrics } from '../ui/screen_metrics'
import { FollowLiveLoader } from './follow_live_loader'
import { LiveListCoverCard } from './live_list_cover_card'

/** The rooms of followed broadcasters, one below the other. */
export const FollowLiveList = observer(function FollowLiveList(props: {
  pager: PagerController
  place: number
}) {
  const { list, openRoom } = usePageState(parent => new FollowLiveLoader(parent, props.pager, props.place))
  const rowHeight = (ScreenMetrics.windowWidth - 32) / 1.03 + 12
  return (
    <PagedListView list={list} picture="live_empty2" emptyText="你的主播正在赶来，先去认识一些新朋友吧">
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={rowHeight}>
        {live => <LiveListCoverCard live={live} onTap={openRoom} />}
      </LongList>
    </PagedListView>
  )
})
