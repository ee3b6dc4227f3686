import { type Gift, giftRecord } from '../world/gifts'

/** What a private message holds, as clients get it. */
export interface Content {
  tips?: string
  text_content?: { content: string }
  card_content?: { text: string; tip: string; url: string; img_url: string; img_w: number; img_h: number }
  gift_content?: { gift_num: number; gift_info: Record<string, unknown> }
}

/** One message in somebody's mailbox. Each mailbox numbers its own. */
export interface Letter {
  id: bigint
  version: bigint
  /** Whether the owner of the mailbox wrote it. */
  mine: boolean
  content: Content
  /** Seconds. */
  time: number
  seq: number
  deleted: boolean
}

export const words = (content: string): Content => ({ text_content: { content } })

/** With a picture it is shown as a card, without one as a line that can be tapped. */
export const card = (text: string, url: string, picture = ''): Content => ({
  card_content: { text, tip: '点击查看', url, img_url: picture, img_w: 720, img_h: 490 },
})

/** Leads to somebody's room, with its cover. */
export function liveCard(uid: number, text: string, site: string): Content {
  const cover = `${site}covers/c${String(uid - 2000).padStart(2, '0')}.webp`
  return card(text, `lorvan://pname=open_live&live=${uid}001&user=${uid}`, cover)
}

export const present = (gift: Gift, count = 1): Content => ({
  gift_content: { gift_num: count, gift_info: giftRecord(gift) },
})

export const typeOf = ({ card_content, gift_content }: Content) => (gift_content ? 6 : card_content ? 7 : 1)

/** As a notification shows it. */
export function preview({ text_content, card_content, gift_content }: Content): string {
  if (gift_content) return `[礼物]${gift_content.gift_info.gift_name}`
  return card_content ? `[卡片]${card_content.text}` : (text_content?.content ?? '')
}
