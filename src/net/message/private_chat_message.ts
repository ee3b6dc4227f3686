import { anything, details, int, long, type RecordOf, record, text } from '../../models/record'

/** What a private message is, in `PrivateChatMessage.type`. Any other code: a kind that this app cannot show. */
export const MessageType = {
  text: 1,
  gift: 6,
  card: 7,
  /** A line with the time, made by the chat page. */
  time: 102,
  /** A line with a hint, made by the chat page. */
  tip: 103,
} as const

export const TextContent = record({ content: text })
export type TextContent = RecordOf<typeof TextContent>

/** A card with a picture, a text and a link. */
export const CardContent = record({
  text,
  url: text,
  ...details({
    imgH: int.from('img_h'),
    imgW: int.from('img_w'),
    imgUrl: text.from('img_url'),
    tip: text,
  }),
})
export type CardContent = RecordOf<typeof CardContent>

/** The gift of a gift message. `gold` is its price. */
export const GiftInfo = record(
  details({
    batch: int,
    exp: int,
    giftId: int.from('gift_id'),
    giftType: int.from('gift_type'),
    gold: int,
    point: int,
    resId: int.from('res_id'),
    resType: int.from('res_type'),
    giftImg: text.from('gift_img'),
    giftName: text.from('gift_name'),
    resUrl: text.from('res_url'),
  }),
)
export type GiftInfo = RecordOf<typeof GiftInfo>

export const GiftMessageContent = record({
  giftNum: int.from('gift_num'),
  giftInfo: GiftInfo.from('gift_info'),
})
export type GiftMessageContent = RecordOf<typeof GiftMessageContent>

/** One of the four, after the message's type. */
export const MessageContent = record({
  tips: text,
  cardContent: CardContent.from('card_content'),
  textContent: TextContent.from('text_content'),
  giftContent: GiftMessageContent.from('gift_content'),
})
export type MessageContent = RecordOf<typeof MessageContent>

const isOfTheClient = (type: number) => type === MessageType.time || type === MessageType.tip

export const PrivateChatMessage = record({
  /** See `MessageType`. A letter that comes with a kind of the client's own could speak as the app itself. */
  type: int.or(0).to(type => (isOfTheClient(type) ? 0 : type)),
  sendId: int.or(0).from('send_id'),
  /** Whether the current user wrote it. Only the number 1 says so. */
  isSender: anything
    .or(0)
    .from('is_sender')
    .to(flag => flag === 1),
  msgid: long.or(0n),
  /** What the sender's phone named it by: see `MessageNetManager.sendTextMessage`. */
  seqId: long.or(0n).from('seq_id'),
  /** 1: deleted, and not shown. */
  deleteFlag: int.or(0).from('delete_flag'),
  /** Seconds. */
  createTime: int.or(0).from('create_time'),
  /** Seconds. */
  updateTime: int.or(0).from('update_time'),
  versionId: long.or(0n).from('version_id'),
  /** The newer the larger. */
  sortKey: long.from('sort_key'),
  /** Null also when it cannot be read: that the letter came is still seen. */
  ...details({ content: MessageContent, receiveId: int.or(0).from('receive_id') }),
}).orText()
export type PrivateChatMessage = RecordOf<typeof PrivateChatMessage>

/** The message's line in the list of conversations. "" for a kind without one. */
export function previewText({ type, isSender, content }: PrivateChatMessage): string {
  if (!content) return ''
  switch (type) {
    case MessageType.text:
      return content.textContent?.content ?? ''
    case MessageType.card:
      return `[卡片]${content.cardContent?.text ?? ''}`
    case MessageType.gift: {
      const { giftNum, giftInfo } = content.giftContent ?? {}
      return `[${isSender ? '送给Ta ' : '收到Ta送来的 '}${giftNum ?? 1}个${giftInfo?.giftName ?? ''}]`
    }
    default:
      return ''
  }
}

/** The text that a message shows, and that is copied from it. */
export function displayText({ cardContent, textContent }: MessageContent): string {
  if (cardContent?.text) return (cardContent.imgUrl ? '[卡片]' : '') + cardContent.text
  return textContent?.content ?? ''
}

/** The link that the message's card opens, or "". */
export function cardLink({ cardContent }: MessageContent): string {
  return cardContent?.url ?? ''
}
