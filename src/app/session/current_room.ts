import { observableRef } from 'mobx'
import type { LivePublishInfo } from '../../models/live_info'
import type { RoomInfo } from '../../models/room_info'

/** The live rooms in use. The room pages set and clear them; anyone may ask. */
export class CurrentRoom {
  /** The room that the user watches. */
  @observableRef accessor watchedRoom: RoomInfo | null = null

  /** The room that the user broadcasts. */
  @observableRef accessor broadcastRoom: LivePublishInfo | null = null
}
