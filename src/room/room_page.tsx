import { observer } from 'mobx-react-lite'
import { PageScope, usePageState } from '../platform/page_views'
import { NetworkImage } from '../ui/network_image'
import { Pager } from '../ui/pager'
import { LiveEndRecommendView } from './live_end/live_end_recommend_view'
import type { RoomAction } from './room_action'
import { audienceLayers } from './room_layers'
import styles from './room_page.module.css'
import { RoomPageState } from './room_page_state'
import { RoomVideoPlayer } from './video/room_video_player'

interface RoomPageProps {
  action: RoomAction
  index: number
  pageFlag: boolean
}

/** One room: its video under a cover, and over them the layers, which a swipe aside hides. */
export const RoomPage = observer(function RoomPage({ action, index, pageFlag }: RoomPageProps) {
  const state = usePageState(() => new RoomPageState(action, { index, pageFlag, layers: audienceLayers }))
  return (
    <div className={styles.room}>
      {state.player && <RoomVideoPlayer state={state.player} />}
      <RoomBlurCover url={state.cover} shown={state.coverShown} />
      {state.liveEnded ? (
        <PageScope of={state}>
          <LiveEndRecommendView host={state.roomInfo.userInfo} />
        </PageScope>
      ) : (
        state.overlayShown && <RoomSlideLayer state={state} />
      )}
    </div>
  )
})

/** The host's picture, out of focus, until the stream shows its own. */
function RoomBlurCover({ url, shown }: { url: string | null; shown: boolean }) {
  return (
    <div className={styles.cover} data-hidden={!shown || undefined} aria-hidden>
      {url && (
        <NetworkImage
          url={url}
          width={200}
          fallback={null}
          className={styles.coverPicture}
          style={{ width: 'auto' }}
        />
      )}
    </div>
  )
}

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
