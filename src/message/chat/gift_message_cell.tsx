import type { GiftMessageContent } from '../../net/message/private_chat_message'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './gift_message_cell.module.css'

interface GiftMessageCellProps {
  isSender: boolean
  /** To whom the user gave it. */
  counterpartName: string
  gift: GiftMessageContent | null | undefined
}

/** A gift that somebody gave in a chat, and what it is worth to the one who looks. */
export function GiftMessageCell({ isSender, counterpartName, gift }: GiftMessageCellProps) {
  const { giftName, giftImg, gold } = gift?.giftInfo ?? {}
  const count = gift?.giftNum ?? 1
  const value = BigInt(count) * BigInt(gold ?? 0)
  return (
    <div className={styles.gift} data-own={isSender || undefined}>
      <div className={styles.bubble}>
        <p className={styles.receiver}>
          送给<b>{isSender ? counterpartName : '你'}</b>
        </p>
        <p className={styles.name}>
          <em>{count}</em>个{giftName}
        </p>
      </div>
      <NetworkImage className={styles.picture} url={giftImg} fit="contain" fallback={null} fills />
      <p className={styles.value}>
        获得
        <em>
          {String(value)}
          {isSender ? '消费值' : '澜钻'}
        </em>
      </p>
    </div>
  )
}
