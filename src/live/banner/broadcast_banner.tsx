import { parseHexColor } from '../../base/utils/common_util'
import { present } from '../../models/record'
import type { MsgSpan } from '../../models/user_info_model'
import { Marquee } from '../../ui/marquee'
import { NetworkImage } from '../../ui/pictures/network_image'
import { SpanKind } from '../chat/chat_list_state'
import type { RoomBroadcastMessage } from '../room_messages'
import styles from './broadcast_banner.module.css'

/** When a line that is too long moves on: the banner has arrived, and its beginning has been read. */
const MARQUEE_DELAY = 1600

interface BroadcastBannerProps {
  message: RoomBroadcastMessage
  leaving: boolean
  /** Null without one. */
  button: string | null
  onTap?: () => void
}

/** A strip that comes from the right, and leaves to the left when told. */
export function BroadcastBanner({ message, leaving, button, onTap }: BroadcastBannerProps) {
  const { sty, gradients, border_color } = message
  const spans = present(message.cont)
  if ((sty !== 1 && sty !== 2) || spans.length === 0) return null
  const colors = gradients?.length ? gradients : ['#0000008c']
  // One colour makes a gradient only when it is named twice.
  const stops = colors.length > 1 ? colors : [...colors, ...colors]
  const look = {
    backgroundImage: `linear-gradient(90deg, ${stops.join(', ')})`,
    borderColor: sty === 2 ? border_color : 'transparent',
  }
  const Pill = onTap ? 'button' : 'div'
  return (
    <div className={styles.strip} data-leaving={leaving || undefined}>
      <Pill className={styles.pill} data-style={sty} style={look} onClick={onTap}>
        <Marquee delay={MARQUEE_DELAY} easing="ease-in-out" className={styles.text}>
          {spans.map((span, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a banner never changes
            <BannerSpan key={place} span={span} size={sty === 2 ? 33 : 25} />
          ))}
        </Marquee>
        {button && <span className={styles.button}>{button}</span>}
      </Pill>
    </div>
  )
}

function BannerSpan({ span: { typ, c, clr }, size }: { span: MsgSpan; size: number }) {
  if (typ === SpanKind.picture) return <NetworkImage url={c} width={size} height={size} fallback={null} />
  if (typ !== SpanKind.text && typ !== SpanKind.italic) return null
  return (
    <span data-strong={typ === SpanKind.italic || undefined} style={{ color: parseHexColor(clr) }}>
      {c}
    </span>
  )
}
