import { isLost, type ServiceReply } from '../../net/service_reply'
import { type Deferred, deferred, pause } from '../../platform/deferred'

/** How long the room may take to tell of a gift. Where its answer got lost the platform may still be at work on it. */
const LATEST_NEWS = 5000

interface SentGift {
  /** Null where nobody knows before: a box holds something else. */
  giftId: number | null
  isSeen: boolean
  seen: Deferred<true>
}

/** The user's gifts that are on their way. Their room tells of each, too: a lost answer is no lost gift. */
export class SentGifts {
  readonly #onTheirWay = new Set<SentGift>()

  /** Whether it was given: its answer says so, or else the room. */
  async isGiven(giftId: number | null, sending: Promise<ServiceReply<unknown>>): Promise<boolean> {
    const gift: SentGift = { giftId, isSeen: false, seen: deferred() }
    this.#onTheirWay.add(gift)
    const reply = await sending
    const forget = () => this.#onTheirWay.delete(gift)
    if (!reply.accepted && !isLost(reply)) {
      forget()
      return false
    }
    // Also after an answer: what the room tells then is no news of the next gift.
    const told = Promise.race([gift.seen.promise, pause(LATEST_NEWS)]).then(forget)
    if (!reply.accepted) await told
    return reply.accepted || gift.isSeen
  }

  /** The room has told of a gift of the user's. */
  see(seenId: number | null | undefined): void {
    const gift = [...this.#onTheirWay].find(
      ({ isSeen, giftId }) => !isSeen && (giftId === null || giftId === seenId),
    )
    if (!gift) return
    gift.isSeen = true
    gift.seen.resolve(true)
  }
}
