import { memo, type ReactNode } from 'react'
import { parseHexColor } from '../../base/utils/common_util'
import { present } from '../../models/record'
import { type MsgSpan, nameOf, type UserInfoModel } from '../../models/user_info_model'
import { NobleLevelBadge, UserLevelBadge } from '../../ui/people/level_badges'
import { Icon, type IconSize } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import type { RoomSpecialEffectMessage } from '../room_messages'
import { SpanKind } from './chat_list_state'
import styles from './chat_message_item.module.css'

const HEARTS = ['blue', 'green', 'red', 'yellow']

interface ChatMessageItemProps {
  message: RoomSpecialEffectMessage
  /** A tap anywhere but on a name. */
  onTap: (message: RoomSpecialEffectMessage) => void
  onNameTap: (message: RoomSpecialEffectMessage) => void
}

/** A line of the room's chat, on its own ground. */
export const ChatMessageItem = memo(function ChatMessageItem(props: ChatMessageItemProps) {
  const { message, onTap, onNameTap } = props
  const own = present(message.cont)
  const spans = (own.length > 0 ? own : present(message.paragraph)).filter(
    ({ hide, typ }) => hide <= 0 && typ !== SpanKind.mention,
  )
  if (spans.length === 0) return null
  const { bd_clr, bgColors } = message
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: lines pass by; the list of those who are here has all cards
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      className={styles.bubble}
      onClick={() => onTap(message)}
      // Most lines have no look of their own, and many come in a second.
      style={{
        borderColor: bd_clr ? parseHexColor(bd_clr, 'transparent') : undefined,
        background:
          bgColors.length > 0 ? `linear-gradient(90deg, ${bgColors.join(', ')}) border-box` : undefined,
      }}
    >
      {spans.map((span, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line never changes
        <Span key={place} span={span} onNameTap={() => onNameTap(message)} />
      ))}
    </div>
  )
})

function Span({ span, onNameTap }: { span: MsgSpan; onNameTap: () => void }): ReactNode {
  const { user } = span
  switch (span.typ) {
    case SpanKind.name:
      return user && <UserName user={user} onTap={onNameTap} />
    case SpanKind.user:
      return user && <UserPart user={user} guardType={span.guard_type} onNameTap={onNameTap} />
    case SpanKind.heart:
      return <Badge name={`light_up_${HEARTS[span.res_id] ?? 'blue'}`} size={15} />
    default:
      return <PlainSpan span={span} />
  }
}

/** What a user's medals are made of, too. */
function PlainSpan({ span: { typ, c, clr, ratio } }: { span: MsgSpan }) {
  if (typ === SpanKind.picture) {
    const width = 16 / (ratio > 0 ? ratio : 1)
    return <NetworkImage url={c} height={16} fallback={null} className={styles.picture} style={{ width }} />
  }
  if (typ !== SpanKind.text && typ !== SpanKind.italic) return null
  const fontStyle = typ === SpanKind.italic ? 'italic' : undefined
  return <span style={{ color: parseHexColor(clr), fontStyle }}>{c}</span>
}

interface UserPartProps {
  user: UserInfoModel
  guardType: number
  onNameTap: () => void
}

/** The user's name after everything that they are in this room. */
function UserPart({ user, guardType, onNameTap }: UserPartProps) {
  const nobleLevel = user.noble?.level ?? 0
  const isGuard = guardType !== 0
  const role = user.role === 1 ? 'super_manager' : user.is_manager === 1 ? 'room_manager' : null
  return (
    <>
      <UserLevelBadge level={user.level} height={16} /> <NobleLevelBadge level={nobleLevel} />{' '}
      {isGuard && <Badge name="guard" size={17} />}
      {user.is_private_friend && <Badge name="honey_friend_icon" size={19} />}
      {role && <Badge name={role} size={[46, 15.7]} />}
      {user.new_user === 1 && !(nobleLevel > 0 && isGuard) && <Badge name="new_user_chat" size={15} />}
      {user.medals?.map((medal, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line never changes
        <PlainSpan key={place} span={medal} />
      ))}{' '}
      <UserName user={user} onTap={onNameTap} />
    </>
  )
}

function UserName({ user, onTap }: { user: UserInfoModel; onTap: () => void }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a button does not break across lines
    // biome-ignore lint/a11y/useKeyWithClickEvents: lines pass by; the user card mentions, too
    <span
      className={styles.name}
      role="button"
      tabIndex={-1}
      style={{ color: parseHexColor(user.noble?.nick_color, '#fffa71') }}
      onClick={event => {
        event.stopPropagation()
        onTap()
      }}
    >
      {nameOf(user)}
    </span>
  )
}

function Badge(props: { name: string; size: IconSize }) {
  return <Icon className={styles.badge} {...props} />
}
