import type { ChatTypeEntry } from '../../net/live/room_config'
import { UsersOwn } from '../../platform/shared'
import { BarrageType } from './barrage_type'

/** What the chat input keeps between two openings. */
export class ChatInputMemory extends UsersOwn {
  unsentText = ''
  /** What was sent last, and how. */
  lastText = ''
  lastType: BarrageType = BarrageType.publicChat
  lastLiveId = ''
  lastBarrageType: BarrageType = BarrageType.publicChat
  phrases: readonly string[] = []
  chatTypes: readonly ChatTypeEntry[] = []

  /** The line did not get through, or something else has to be done first: it waits in the input. */
  takeBackLastText(): void {
    this.unsentText ||= this.lastText
  }
}
