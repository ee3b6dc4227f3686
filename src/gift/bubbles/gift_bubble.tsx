/*
 * Draws one place of the bubble area from the slot it is given. As an observer it is drawn again
 * whenever the slot changes its message, its visibility or its freedom; the message then goes down
 * to the body and on to the counter. Nothing here writes back to the slot, which alone runs the
 * timing.
 */
import { observer } from 'mobx-react-lite'
import type { GiftMessage } from '../../live/room_messages'
import { nameOf } from '../../models/user_info_model'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './gift_bubble.module.css'
import { type GiftBubbleSlot, prizeOf } from './gift_bubble_slot'

/** Who gives what, and how often by now. The place itself stays, so that whatever comes into it slides in. */
export const GiftBubble = observer(function GiftBubble({ slot }: { slot: GiftBubbleSlot }) {
  const { current, shown, isFree } = slot
  // The slot keeps its last message after it has become free, so `isFree` decides whether there is
  // anything to draw. On the way out `shown` is already false but `isFree` is not yet true, and
  // the content stays while the bubble leaves.
  const gift = isFree ? null : current
  const prize = gift && prizeOf(gift)
  return (
    <div className={styles.slot} data-shown={shown || undefined} data-prize={prize ? '' : undefined}>
      {prize && (
        <p className={styles.prize}>
          <Icon name="gfit_bubble_prize_bg" size={[190, 58]} fit="fill" />
          <span className={styles.announced}>{prize.c}</span>
        </p>
      )}
      {gift && <BubbleBody message={gift} />}
      {gift?.prize_total?.show === 1 && <p className={styles.total}>{gift.prize_total.c}</p>}
    </div>
  )
})

function BubbleBody({ message }: { message: GiftMessage }) {
  const { sender, gift } = message
  // Only a gift of `res_type` 2 with a filled `res_url` shows that picture; an empty one falls
  // back to `gift_img`.
  const picture = gift?.res_type === 2 && gift.res_url ? gift.res_url : gift?.gift_img
  return (
    <div className={styles.body}>
      <Avatar className={styles.portrait} url={sender?.portrait} size={36} />
      <p className={styles.words}>
        <span className={styles.nick}>{nameOf(sender)}</span>
        <span className={styles.gift}>
          <span className={styles.sends}>送 </span>
          {gift?.gift_name}
        </span>
      </p>
      <NetworkImage
        className={styles.picture}
        url={picture}
        width={60}
        height={45}
        fit="contain"
        fallback={null}
      />
      <GiftComboCounter message={message} />
    </div>
  )
}

/** How many at once, and how often in a row. Each new count pops up. */
function GiftComboCounter({ message: { gift_num, consecutive } }: { message: GiftMessage }) {
  const number = gift_num ?? 99
  const count = consecutive ?? 1
  // Ten at once for the third time reads x10, then x3; a single first gift leaves the paragraph
  // empty. The key makes React replace the span with each count.
  return (
    <p className={styles.counter}>
      {number > 1 && (
        <span className={styles.number}>
          x{number}
          <Icon name="gift_bubble_continue" size={[34, 16]} />
        </span>
      )}
      {count > 1 && (
        <>
          <span className={styles.times}>x</span>
          <span key={count} className={styles.count}>
            {count}
          </span>
        </>
      )}
    </p>
  )
}
