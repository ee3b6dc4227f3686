import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { PageScope, usePageState } from '../platform/page_views'
import { Pager } from '../ui/pagers/pager'
import { BlurCover, fetchBlurCover } from '../ui/pictures/blur_cover'
import { LiveEndRecommendView } from './live_end/live_end_recommend_view'
import type { RoomAction } from './room_action'
import styles from './room_page.module.css'
import { RoomPageState } from './room_page_state'
import { RoomVideoPlayer } from './video/room_video_player'
import { audienceLayers } from './viewer_layers'

interface RoomPageProps {
  action: RoomAction
  index: number
  pageFlag: boolean
}

/** One room: its video under a cover, and over them the layers, which a swipe aside hides. */
export const RoomPage = observer(function RoomPage({ action, index, pageFlag }: RoomPageProps) {
  const state = usePageState(() => new RoomPageState(action, { index, pageFlag, layers: audienceLayers }))
  const { overlayShown } = state
  useEffect(() => {
    // One swipe away, and not before this room has all it needs.
    if (overlayShown) for (const cover of state.coversBeside) fetchBlurCover(cover)
  }, [state, overlayShown])
  return (
    <div className={styles.room}>
      {state.player && <RoomVideoPlayer state={state.player} />}
      <BlurCover url={state.cover} shown={state.coverShown} />
      {state.liveEnded ? (
        <PageScope of={state}>
          <LiveEndRecommendView host={state.roomInfo.userInfo} />
        </PageScope>
      ) : (
        overlayShown && <RoomSlideLayer state={state} />
      )}
    </div>
  )
})

const RoomSlideLayer = observer(function RoomSlideLayer({ state }: { state: RoomPageState }) {
  const views = state.options.layers.map(({ View }, place) => {
    const layer = state.layers[place]
    return layer ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list of layers never changes
      <PageScope key={place} of={layer}>
        <View state={layer} />
      </PageScope>
    ) : null
  })
  return (
    <Pager
      className={styles.overlay}
      controller={state.slide}
      count={2}
      keepPages
      label="直播间互动"
      renderPage={page => (page === 0 ? <p className={styles.clean}>LorVan号：{state.hostUid}</p> : views)}
    />
  )
})
