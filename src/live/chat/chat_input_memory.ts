import type { ChatTypeEntry } from '../../net/live/room_config'
import { UsersOwn } from '../../platform/shared'
import { BarrageType } from './barrage_type'

/** Somebody whom a line answers. */
export interface Mention {
  nick: string
  uid: number
}

/** What the chat input keeps between two openings. */
export class ChatInputMemory extends UsersOwn {
  unsentText = ''
  /** Whom the latest mention in this room named: a line that comes back into the input still answers them. */
  lastMention: Mention | undefined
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
