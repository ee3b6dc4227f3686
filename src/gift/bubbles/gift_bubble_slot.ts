import { observable, observableRef } from 'mobx'
import type { GiftMessage, GiftPrize } from '../../live/room_messages'
import { Lifetime } from '../../platform/lifetime'

/** A bubble comes and goes in this time; the style sheet has it, too. */
const SLIDE = 400
/** How long it stays for a single gift, and after each further one of a row. */
const STAY = 3000
const STAY_IN_ROW = 5000
/** From its way out until the next bubble may come. */
const RELEASE = 1000
/** Each count is seen for so long before the next, one with a prize longer. */
const COUNT = 350
const COUNT_WITH_PRIZE = 3000
/** No count is shown later than so many steps: what comes faster is counted together. */
const MOST_PENDING = 10
/** After so long a bubble may be asked to make way. */
const TURN = 15_000

/** Whether two gifts belong to one row, and so to one bubble. */
export function sameBubble(a: GiftMessage | null, b: GiftMessage | null): boolean {
  if (!a || !b) return false
  return a.gift?.gift_id === b.gift?.gift_id && a.sender?.id === b.sender?.id && a.gift_num === b.gift_num
}

/** Two gifts of a row that nobody has seen yet, as one. */
export function countTogether(a: GiftMessage, b: GiftMessage): GiftMessage {
  const latest = (prize: 'prize_total' | 'prize_large' | 'prize_middle') =>
    b[prize]?.show === 1 ? b[prize] : a[prize]
  return {
    ...a,
    consecutive: Math.max(a.consecutive ?? 1, b.consecutive ?? 1),
    prize_total: latest('prize_total'),
    prize_large: latest('prize_large'),
    prize_middle: latest('prize_middle'),
  }
}

/** What a bubble announces above itself. */
export function prizeOf({ prize_large, prize_middle }: GiftMessage): GiftPrize | null {
  return [prize_large, prize_middle].find(prize => prize?.show === 1) ?? null
}

/** A place for one bubble after another. Each counts the gifts of its row, in order. */
export class GiftBubbleSlot extends Lifetime {
  /** What the bubble shows. It stays when the bubble has gone: the same row comes back to the same place. */
  @observableRef accessor current: GiftMessage | null = null
  /** In its place, or on the way there; else on the way out. */
  @observable accessor shown = false
  @observable accessor isFree = true
  #pending: GiftMessage[] = []
  #isCounting = false
  #since = 0
  #stopTimer = () => {}

  constructor(
    parent: Lifetime,
    private readonly onFree: () => void,
  ) {
    super(parent)
  }

  /** It has been there for long enough, should others wait. */
  get hadItsTurn(): boolean {
    return Date.now() - this.#since > TURN
  }

  /** Takes the first gift of a bubble, or a further one of the row that it shows. */
  assign(message: GiftMessage): void {
    if (this.isFree) {
      this.isFree = false
      this.#since = Date.now()
      this.current = message
      this.#stay(SLIDE + STAY)
      this.#count(message)
      return
    }
    // Also one that was on its way out comes back.
    this.#stay(STAY_IN_ROW)
    const last = this.#pending.at(-1)
    if (!this.#isCounting) this.#apply(message)
    else if (last && this.#pending.length >= MOST_PENDING) {
      this.#pending.splice(-1, 1, countTogether(last, message))
    } else this.#pending.push(message)
  }

  /** Goes, unless there is still something to count. */
  makeWay(): void {
    if (this.shown && !this.#isCounting) this.#leave()
  }

  #apply(message: GiftMessage): void {
    const { gift, sender, receiver } = this.current ?? message
    this.current = { ...message, gift, sender, receiver }
    this.#stay(STAY_IN_ROW)
    this.#count(message)
  }

  #count(message: GiftMessage): void {
    const time = prizeOf(message) ? COUNT_WITH_PRIZE : (message.consecutive ?? 1) > 1 ? COUNT : 0
    this.#isCounting = time > 0
    if (time > 0) this.after(time, () => this.#onCountDone())
    else this.#onCountDone()
  }

  #onCountDone(): void {
    this.#isCounting = false
    const next = this.#pending.shift()
    if (next) this.#apply(next)
  }

  /** Always longer than a count takes. */
  #stay(time: number): void {
    this.#stopTimer()
    this.shown = true
    this.#stopTimer = this.after(time, () => this.#leave())
  }

  #leave(): void {
    this.#stopTimer()
    this.shown = false
    this.#stopTimer = this.after(RELEASE, () => {
      this.isFree = true
      this.onFree()
    })
  }
}
