import type { ChatTypeEntry } from '../../net/live/room_config'
import { UsersOwn } from '../../platform/shared'
import { BarrageType } from './barrage_type'

/** Somebody whom a line answers. */
export interface Mention {
  nick: string
  uid: number
}

/** A line that the user writes. */
export interface ChatDraft {
  text: string
  /** Whom it mentions, in the room for which it was written. */
  mention?: Mention | undefined
  liveId: string
}

/** What the chat input keeps between two openings. */
export class ChatInputMemory extends UsersOwn {
  /** Lines that were left in the input, or have come back. It opens with the first. */
  #unsent: readonly ChatDraft[] = []
  lastLiveId = ''
  lastBarrageType: BarrageType = BarrageType.publicChat
  phrases: readonly string[] = []
  chatTypes: readonly ChatTypeEntry[] = []

  /** What waits to be sent. Into another room the text goes along, but not the one whom it mentions. */
  unsentIn(liveId: string): ChatDraft {
    const [first = { text: '', liveId }, ...others] = this.#unsent
    if (first.liveId === liveId) return first
    const moved = { text: first.text, liveId }
    this.#unsent = [moved, ...others]
    return moved
  }

  /** What was in the input has become this; null when it was sent. */
  replace(before: ChatDraft, draft: ChatDraft | null): void {
    const others = this.#unsent.filter(one => one !== before)
    this.#unsent = draft?.text ? [draft, ...others] : others
  }

  /** The line did not get through, or something else has to be done first. */
  takeBack(draft: ChatDraft): void {
    if (!this.#unsent.some(({ text }) => text === draft.text)) this.#unsent = [...this.#unsent, draft]
  }
}
