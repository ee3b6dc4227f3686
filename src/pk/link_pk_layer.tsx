import { Suspense } from 'react'
import { layer } from '../live/layer'
import { lazyView } from '../platform/pages/lazy_view'
import { LinkPkState } from './link_pk_state'

const LinkBackdrop = lazyView(async () => (await import('./video/link_videos')).LinkBackdrop)
const LinkVideos = lazyView(async () => (await import('./video/link_videos')).LinkVideos)
const PkPanel = lazyView(async () => (await import('./bar/pk_panel')).PkPanel)

/** Two rooms become one: the other broadcaster's picture, and whatever a PK brings. Its code comes with the first link. */
export const linkPkLayer = layer(LinkPkState, {
  ground: ({ state }) => state.isInLinkOrPk && <Late view={LinkBackdrop} state={state} />,
  video: ({ state }) => state.isInLinkOrPk && <Late view={LinkVideos} state={state} />,
  overlay: ({ state }) => state.isInLinkOrPk && <Late view={PkPanel} state={state} />,
})

function Late({ view: View, state }: { view: typeof PkPanel; state: LinkPkState }) {
  return (
    <Suspense fallback={null}>
      <View state={state} />
    </Suspense>
  )
}
