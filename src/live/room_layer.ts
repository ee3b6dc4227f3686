import { observer } from 'mobx-react-lite'
import type { FunctionComponent } from 'react'
import type { JsonObject } from '../models/record'
import { PageState } from '../platform/page_state'
import type { RoomPageState } from '../room/room_page_state'
import type { RoomMessageTaker, TakeMessage } from './room_dispatcher'

/** The state of one layer of a room. It begins when the room is entered and ends when it is left. */
export class RoomLayerState extends PageState implements RoomMessageTaker {
  /** What it does with whole messages, by their event. */
  readonly events: Record<string, TakeMessage> = {}
  /** What it does with a message's items, by their kind. */
  readonly items: Record<string, TakeMessage> = {}

  constructor(readonly room: RoomPageState) {
    super(room)
  }

  /** Takes the items of kinds that no layer names. */
  others?(item: JsonObject): unknown
}

/** A layer of the room page: its state, with the messages that it takes, and its view, which places itself. */
export interface RoomLayer<S extends RoomLayerState = RoomLayerState> {
  State: new (room: RoomPageState) => S
  View: FunctionComponent<{ state: S }>
}

/** Ties a view to its state, which it follows. The list of layers need not know of either. */
export const roomLayer = <S extends RoomLayerState>({ State, View }: RoomLayer<S>): RoomLayer =>
  ({ State, View: observer(View) }) as unknown as RoomLayer
