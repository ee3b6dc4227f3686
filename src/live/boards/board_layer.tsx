import { LayerState, layer } from '../layer'
import { BoardEntry } from './board_entry'

/** Leads to the broadcaster's board. */
export const boardLayer = layer(LayerState, {
  overlay: ({ state }) => <BoardEntry room={state.room} />,
})
