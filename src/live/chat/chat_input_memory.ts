import type { ChatTypeEntry } from '../../net/live/room_config'
import { UsersOwn } from '../../platform/shared'
import { BarrageType } from './barrage_type'

/** What the chat input keeps between two openings. */
export class ChatInputMemory extends UsersOwn {
  unsentText = ''
  /** What was sent last. */
  lastText = ''
  lastLiveId = ''
  lastBarrageType: BarrageType = BarrageType.publicChat
  phrases: readonly string[] = []
  chatTypes: readonly ChatTypeEntry[] = []

  /** Something else has to be done first: the line waits in the input. */
  takeBackLastText(): void {
    this.unsentText ||= this.lastText
  }
}
