import { observer } from 'mobx-react-lite'
import type { FunctionComponent } from 'react'
import { PageState } from '../platform/pages/page_state'
import { PageScope } from '../platform/pages/page_views'
import { PartErrors } from '../platform/pages/part_errors'
import type { LiveRoom } from './live_room'
import type { EventTakers, ItemTakers, RoomMessageTaker, RoomSpecialEffectMessage } from './room_messages'

/** From the back to the front. A swipe aside takes the overlay away; the others stay. */
type LayerPlace = 'ground' | 'video' | 'overlay' | 'front'

/** The state of one layer. It begins when the room is entered and ends when it is left. */
export class LayerState<Room extends LiveRoom = LiveRoom> extends PageState implements RoomMessageTaker {
  readonly events: EventTakers = {}
  readonly items: ItemTakers = {}

  constructor(readonly room: Room) {
    super(room)
  }

  others?(item: RoomSpecialEffectMessage): unknown
}

interface LayerOptions {
  /** It begins with the room's picture, before the room is entered. */
  early?: boolean
}

/**
 * A part of a live room: a state, the messages that it takes, and its views, none or one for each place. A view places
 * itself; several of one place lie in the order of the page's list.
 */
export interface Layer<Room extends LiveRoom = LiveRoom> extends LayerOptions {
  State: new (room: Room) => PageState & RoomMessageTaker
  views: Partial<Record<LayerPlace, FunctionComponent<{ state: never }>>>
}

/** Ties views to their state, which they follow. */
export function layer<Room extends LiveRoom, S extends LayerState<Room>>(
  State: new (room: Room) => S,
  views: Partial<Record<LayerPlace, FunctionComponent<{ state: S }>>> = {},
  options: LayerOptions = {},
): Layer<Room> {
  const followed = Object.entries(views).map(([place, View]) => [place, observer(View)])
  return { ...options, State, views: Object.fromEntries(followed) }
}

/** The views of all layers that lie in this place. One that fails takes neither the others nor the live with it. */
export const LayerViews = observer(function LayerViews({
  room,
  place,
}: {
  room: LiveRoom
  place: LayerPlace
}) {
  return room.layers.map(({ layer, state, key }) => {
    const View = layer.views[place]
    return (
      View && (
        <PartErrors key={key}>
          <PageScope of={state}>
            <View state={state as never} />
          </PageScope>
        </PartErrors>
      )
    )
  })
})
