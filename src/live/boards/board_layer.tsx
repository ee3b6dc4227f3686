import { Suspense } from 'react'
import { lazyView } from '../../platform/lazy_view'
import { LayerState, layer } from '../layer'

const BoardEntry = lazyView(async () => (await import('./board_entry')).BoardEntry)

/** Leads to the broadcaster's board. The room does not wait for it. */
export const boardLayer = layer(LayerState, {
  overlay: ({ state }) => (
    <Suspense>
      <BoardEntry room={state.room} />
    </Suspense>
  ),
})
