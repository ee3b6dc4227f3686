import { observer } from 'mobx-react-lite'
import { type MouseEvent, type ReactNode, useRef } from 'react'
import type { GiftModel } from '../../net/gift/gift_model'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './gift_cell.module.css'
import { type BagItem, GIFT_PICTURE } from './gift_selection_controller'

/** How far apart the two taps of a double tap are at most, in milliseconds. */
const DOUBLE_TAP = 400

interface CellProps {
  /** What lies above the picture: marks, or how long the thing lasts. */
  top: ReactNode
  /** The same for a screen reader, where it says something. */
  note?: string
  picture: string | null
  name: string | null
  gold: number | null
  /** How many there are; one is not counted. */
  count?: number
  /** Its name lies above its price. */
  isOwned?: boolean
  selected: boolean
  onTap: () => void
}

function Cell(props: CellProps) {
  const { top, note, picture, name, gold, count = 1, isOwned, selected, onTap } = props
  const lastTap = useRef(Number.NEGATIVE_INFINITY)
  // The second tap of a double tap does not take the first one back. A browser's own count takes in taps elsewhere.
  const tap = ({ timeStamp }: MouseEvent) => {
    const isSecond = timeStamp - lastTap.current < DOUBLE_TAP
    lastTap.current = timeStamp
    if (!isSecond) onTap()
  }
  return (
    <button
      type="button"
      className={styles.cell}
      data-owned={isOwned || undefined}
      aria-pressed={selected}
      aria-label={[name, `${gold ?? 0}钻石`, count > 1 && `${count}个`, note].filter(Boolean).join('，')}
      onClick={tap}
    >
      <span className={styles.top}>{top}</span>
      <span className={styles.picture}>
        <NetworkImage
          url={picture}
          width={GIFT_PICTURE}
          height={GIFT_PICTURE}
          fills
          fit="contain"
          fallback={null}
        />
        {count > 1 && <span className={styles.count}>{count}</span>}
      </span>
      <span className={styles.price}>
        {gold ?? 0}
        <Icon name="diamond_icon" size={10} />
      </span>
      <span className={styles.name}>{name}</span>
    </button>
  )
}

interface GiftCellProps {
  gift: GiftModel
  selected: boolean
  onTap: () => void
}

export function GiftCell({ gift, selected, onTap }: GiftCellProps) {
  const marks = (
    <>
      {gift.icon_lt ? <img src={gift.icon_lt} alt="" /> : <span />}
      {gift.icon_rt && <img src={gift.icon_rt} alt="" />}
    </>
  )
  const { gift_img, gift_name, gold } = gift
  return (
    <Cell top={marks} picture={gift_img} name={gift_name} gold={gold} selected={selected} onTap={onTap} />
  )
}

interface BagItemCellProps {
  item: BagItem
  selected: boolean
  onTap: () => void
}

export const BagItemCell = observer(function BagItemCell({ item, selected, onTap }: BagItemCellProps) {
  const { good, stock } = item
  const expiry = expiryText(good.expire_time)
  return (
    <Cell
      top={<span className={styles.expiry}>{expiry}</span>}
      note={expiry}
      picture={good.img}
      name={good.name}
      gold={good.gold}
      count={stock.left ?? 0}
      isOwned
      selected={selected}
      onTap={onTap}
    />
  )
})

/** `seconds` of the local clock; nothing for what lasts for ever. */
function expiryText(seconds: number | null): string {
  if (!seconds) return ''
  const date = new Date(seconds * 1000)
  const twoDigits = (value: number) => String(value).padStart(2, '0')
  return `${twoDigits(date.getMonth() + 1)}月${twoDigits(date.getDate())}日到期`
}
