import { observer } from 'mobx-react-lite'
import { Suspense, useEffect } from 'react'
import { distanceVariables } from '../live/distances'
import { LayerViews } from '../live/layer'
import { lazyView } from '../platform/pages/lazy_view'
import { PageScope, usePageState } from '../platform/pages/page_views'
import { ProgressRing } from '../ui/controls/progress_ring'
import { Pager } from '../ui/pagers/pager'
import { BlurCover, fetchBlurCover } from '../ui/pictures/blur_cover'
import { RoomBottomIconRow } from './bottom_icons/bottom_icon_row'
import type { RoomAction } from './room_action'
import styles from './room_page.module.css'
import { RoomPageState } from './room_page_state'
import { viewerLayers } from './viewer_layers'

const LiveEndRecommendView = lazyView(
  async () => (await import('./live_end/live_end_recommend_view')).LiveEndRecommendView,
)

interface RoomPageProps {
  action: RoomAction
  index: number
  pageFlag: boolean
}

/** One room: its picture under a cover, and over them the layers, of which a swipe aside hides the overlay. */
export const RoomPage = observer(function RoomPage({ action, index, pageFlag }: RoomPageProps) {
  const state = usePageState(() => new RoomPageState(action, { index, pageFlag, layers: viewerLayers }))
  const { overlayShown, coverShown } = state
  useEffect(() => {
    // One swipe away, and not before this room has all it needs.
    if (overlayShown) for (const cover of state.coversBeside) fetchBlurCover(cover)
  }, [state, overlayShown])
  useEffect(() => {
    if (!coverShown) LiveEndRecommendView.preload().catch(() => {})
  }, [coverShown])
  // There is a way out from the first moment.
  const door = (
    <div className={styles.door} inert={overlayShown}>
      <RoomBottomIconRow onClose={() => state.leavePage()} />
    </div>
  )
  return (
    <div className={styles.room} style={distanceVariables(false)}>
      <div className={styles.ground} data-ground>
        <LayerViews room={state} place="ground" />
      </div>
      <LayerViews room={state} place="video" />
      <BlurCover url={state.cover} shown={coverShown && !state.sharesScreen} />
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
          <Suspense fallback={door}>
            <LiveEndRecommendView host={state.host} />
          </Suspense>
        </PageScope>
      ) : (
        <>
          {door}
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
