import type { CSSProperties } from 'react'
import { ChatState } from '../../live/chat/chat_layers'
import { passingPlace, topOfOwnPanels } from '../../live/distances'
import { PanelsState } from '../../live/doors'
import { LayerState, layer } from '../../live/layer'
import { type GiftMessage, type ItemTakers, isBubbleGift } from '../../live/room_messages'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { GiftPanelState } from '../panel/gift_panel_layer'
import { giftPanelHeight } from '../panel/panel_size'
import { GiftBubble } from './gift_bubble'
import styles from './gift_bubble.module.css'
import { countTogether, GiftBubbleSlot, prizeOf, sameBubble } from './gift_bubble_slot'

/** The gifts that people give, two bubbles at a time. The others wait their turn, and none is left out. */
export class GiftBubbleController extends LayerState {
  /** From below. */
  readonly slots = [0, 1].map(() => new GiftBubbleSlot(this, () => this.#dispatch()))
  #waiting: GiftMessage[] = []

  override readonly items: ItemTakers = {
    gift: message => {
      if (isBubbleGift(message) && !appLifecycle.isUnseen) this.add(message)
    },
  }

  protected override start(): void {
    for (const slot of this.slots) slot.begin()
  }

  /** Something covers the lower part of the room. */
  get raised(): boolean {
    return this.room.layer(GiftPanelState)?.isOpen ?? false
  }

  /** The chat has risen above its input and the keyboard. */
  get chatRaised(): boolean {
    return this.room.layer(ChatState)?.raised ?? false
  }

  /** One of the bubbles announces a prize above itself. */
  get tellsPrize(): boolean {
    return this.slots.some(({ isFree, current }) => !isFree && current && prizeOf(current))
  }

  add(message: GiftMessage): void {
    const slot = this.slots.find(({ isFree, current }) => !isFree && sameBubble(current, message))
    // Two who never stop giving would keep all others out.
    const isOver = slot?.hadItsTurn && this.#waiting.length > 0
    if (slot && !isOver) {
      slot.assign(message)
      return
    }
    slot?.makeWay()
    const place = this.#waiting.findIndex(other => sameBubble(other, message))
    const earlier = this.#waiting[place]
    if (earlier) this.#waiting[place] = countTogether(earlier, message)
    else this.#waiting.push(message)
    this.#dispatch()
  }

  #dispatch(): void {
    for (let next = this.#waiting[0]; next; next = this.#waiting[0]) {
      const slot = this.#slotFor(next)
      if (!slot) return
      this.#waiting.shift()
      slot.assign(next)
    }
  }

  #slotFor(message: GiftMessage): GiftBubbleSlot | undefined {
    return (
      this.slots.find(({ current }) => sameBubble(current, message)) ??
      this.slots.find(({ isFree }) => isFree)
    )
  }
}

/** How far the bubbles lie from the lower edge, at rest and above an open panel. A broadcaster has them lower. */
function bottomOf({ raised, tellsPrize, room }: GiftBubbleController): number {
  const { isOwn, sharesScreen: isLinked } = room
  const panel = giftPanelHeight()
  const coversChat = room.layer(PanelsState)?.coversChat ?? false
  const ownPanels = topOfOwnPanels({ isLinked, coversChat })
  if (isLinked) {
    const covered = raised ? panel : coversChat ? ownPanels : 0
    // A bubble's body begins 30 above its place.
    return Math.max(passingPlace(room, covered > 0 || tellsPrize), covered + 4) - 30
  }
  if (isOwn) return raised ? panel + 45 : ownPanels - 6
  return raised ? panel + 4 : panel - 20
}

function GiftBubbleArea({ state }: { state: GiftBubbleController }) {
  const bottom = { '--bottom': `${bottomOf(state)}px` } as CSSProperties
  return (
    <div
      className={styles.area}
      style={bottom}
      data-chat-raised={state.chatRaised || undefined}
      data-linked={state.room.sharesScreen || undefined}
    >
      {state.slots.map((slot, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a slot is its place
        <GiftBubble key={place} slot={slot} />
      ))}
    </div>
  )
}

export const giftBubbleLayer = layer(GiftBubbleController, { overlay: GiftBubbleArea })
