import { vi } from 'vitest'
import { PageState } from '../../platform/page_state'
import type { ChatRoom } from './chat_room'

/** A room for tests of its chat. */
export class TestRoom extends PageState implements ChatRoom {
  liveId = 'live7'
  hostUid = 7
  ownUid = 1001
  showMutedNotice = vi.fn()
}
