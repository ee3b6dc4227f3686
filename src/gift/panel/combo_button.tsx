import { observer } from 'mobx-react-lite'
import type { GiftModel } from '../../net/gift/gift_model'
import { useSeen } from '../../platform/pages/tap_guard'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './combo_button.module.css'
import { COMBO_TIME, type GiftComboButtonState } from './combo_button_state'

interface GiftComboButtonProps {
  state: GiftComboButtonState
  /** In the room, where nothing else shows what is sent. Left out in the panel. */
  gift?: GiftModel | null
}

/** The round button that sends again. A ring tells how long it stays. */
export const GiftComboButton = observer(function GiftComboButton(props: GiftComboButtonProps) {
  return props.state.shown ? <ShownButton {...props} /> : null
})

const ShownButton = observer(function ShownButton({ state, gift }: GiftComboButtonProps) {
  const isSeen = useSeen()
  const inRoom = gift !== undefined
  const [size, stroke, inset] = inRoom ? [58, 2, 3] : [90, 5, 0]
  const radius = (size - stroke) / 2 - inset
  return (
    <button
      type="button"
      className={styles.button}
      style={{
        width: size,
        height: size,
        backgroundImage: `url(${localImageUrl(inRoom ? 'gift_continue_send_room' : 'gift_continue_send')})`,
      }}
      data-place={inRoom ? 'room' : 'panel'}
      data-own-drag
      data-acts
      data-takes-taps={isSeen || undefined}
      data-pressing={state.pressing || undefined}
      aria-label={`连送${gift?.gift_name ?? ''}`}
      onPointerDown={event => {
        event.currentTarget.setPointerCapture(event.pointerId)
        state.press()
      }}
      onLostPointerCapture={state.letGo}
      onClick={state.tap}
      onContextMenu={event => event.preventDefault()}
    >
      {inRoom ? (
        <>
          <NetworkImage
            className={styles.gift}
            url={gift?.gift_img}
            width={20}
            height={20}
            fit="contain"
            fallback={null}
          />
          <Icon name="gift_continue_send_text" size={[23, 12.5]} />
        </>
      ) : (
        <span className={styles.text}>{'长按\n连送'}</span>
      )}
      <svg key={state.starts} className={styles.ring} width={size} height={size} aria-hidden="true">
        <circle
          cx={size / 2}
          cy={size / 2}
          r={radius}
          strokeWidth={stroke}
          pathLength={1}
          style={{ animationDuration: `${COMBO_TIME}ms` }}
        />
      </svg>
    </button>
  )
})
