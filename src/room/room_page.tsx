import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { distanceVariables } from '../live/distances'
import { LayerViews } from '../live/layer'
import { PageScope, usePageState } from '../platform/page_views'
import { ProgressRing } from '../ui/controls/progress_ring'
import { Pager } from '../ui/pagers/pager'
import { BlurCover, fetchBlurCover } from '../ui/pictures/blur_cover'
import { RoomBottomIconRow } from './bottom_icons/bottom_icon_row'
import { LiveEndRecommendView } from './live_end/live_end_recommend_view'
import type { RoomAction } from './room_action'
import styles from './room_page.module.css'
import { RoomPageState } from './room_page_state'
import { viewerLayers } from './viewer_layers'

interface RoomPageProps {
  action: RoomAction
  index: number
  pageFlag: boolean
}

/** One room: its picture under a cover, and over them the layers, of which a swipe aside hides the overlay. */
export const RoomPage = observer(function RoomPage({ action, index, pageFlag }: RoomPageProps) {
  const state = usePageState(() => new RoomPageState(action, { index, pageFlag, layers: viewerLayers }))
  const { overlayShown } = state
  useEffect(() => {
    // One swipe away, and not before this room has all it needs.
    if (overlayShown) for (const cover of state.coversBeside) fetchBlurCover(cover)
  }, [state, overlayShown])
  return (
    <div className={styles.room} style={distanceVariables(false)}>
      <div className={styles.ground} data-ground>
        <LayerViews room={state} place="ground" />
      </div>
      <LayerViews room={state} place="video" />
      <BlurCover url={state.cover} shown={state.coverShown} />
      {state.videoFails && (
        <p className={styles.trouble} role="status">
          画面加载失败，正在重试…
        </p>
      )}
      {state.roomInfo.needsLoad && (
        <div className={styles.loading}>
          <ProgressRing size={28} />
        </div>
      )}
      {state.liveEnded ? (
        <PageScope of={state}>
          <LiveEndRecommendView host={state.host} />
        </PageScope>
      ) : (
        <>
          {/* There is a way out from the first moment. */}
          <div className={styles.door} inert={overlayShown}>
            <RoomBottomIconRow onClose={() => state.leavePage()} />
          </div>
          {overlayShown && <RoomOverlay state={state} />}
        </>
      )}
      <LayerViews room={state} place="front" />
    </div>
  )
})

const RoomOverlay = observer(function RoomOverlay({ state }: { state: RoomPageState }) {
  return (
    <Pager
      className={styles.overlay}
      controller={state.slide}
      count={2}
      keepPages
      label="直播间互动"
      renderPage={page =>
        page === 0 ? (
          <p className={styles.clean}>LorVan号：{state.hostUid}</p>
        ) : (
          <LayerViews room={state} place="overlay" />
        )
      }
    />
  )
})
