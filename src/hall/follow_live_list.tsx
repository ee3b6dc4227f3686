import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/page_views'
import { LongList } from '../ui/lists/long_list'
import type { PagerController } from '../ui/pagers/pager_controller'
import { ScreenMetrics } from '../ui/screen_metrics'
import { FollowLiveLoader } from './follow_live_loader'
import { LiveListCoverCard } from './live_list_cover_card'
import { LiveListFrame } from './live_list_frame'

/** The rooms of followed broadcasters, one below the other. */
export const FollowLiveList = observer(function FollowLiveList(props: {
  pager: PagerController
  place: number
}) {
  const state = usePageState(parent => new FollowLiveLoader(parent, props.pager, props.place))
  const rowHeight = (ScreenMetrics.windowWidth - 32) / 1.03 + 12
  return (
    <LiveListFrame loader={state} emptyText="你的主播正在赶来，先去认识一些新朋友吧">
      <LongList rows={state.feed.lives} rowKey={live => live.info.userInfo.id} rowHeight={rowHeight}>
        {live => <LiveListCoverCard live={live} onTap={state.openRoom} />}
      </LongList>
    </LiveListFrame>
  )
})
