import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { nameOf } from '../../models/user_info_model'
import { cardLink, displayText, MessageType } from '../../net/message/private_chat_message'
import { nativeLogError } from '../../platform/log'
import { useLongPress } from '../../ui/controls/long_press'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { Avatar } from '../../ui/pictures/avatar'
import { formatChatTime } from '../message_time'
import type { ChatLine } from './chat_lines'
import { GiftMessageCell } from './gift_message_cell'
import { ImageCardCell } from './image_card_cell'
import styles from './message_cell.module.css'
import { openMessageLink } from './message_link'
import type { PrivateChatPageState } from './private_chat_page_state'

interface MessageCellProps {
  line: ChatLine
  state: PrivateChatPageState
}

/** One line of a chat: somebody's message beside their face, or what lies between the messages. */
export function MessageCell({ line, state }: MessageCellProps) {
  const { type, createTime, content } = line.message
  if (type === MessageType.time) return <p className={styles.between}>{formatChatTime(createTime)}</p>
  if (type === MessageType.tip) return <p className={styles.between}>{content?.tips}</p>
  return <WrittenMessage line={line} state={state} />
}

const WrittenMessage = observer(function WrittenMessage({ line, state }: MessageCellProps) {
  const { isSender } = line.message
  const author = state.authorOf(line)
  const longPress = useLongPress(() => state.showMessageMenu(line))
  const openProfile = () =>
    author && AppRouter.openUserProfile(state.context, author.id, { source: 'msg_view', known: author })
  return (
    <div className={styles.row} data-own={isSender || undefined} {...longPress}>
      <Avatar
        url={author?.portrait}
        size={32}
        label={author ? nameOf(author) : '主页'}
        onTap={state.chat.canWrite ? openProfile : undefined}
      />
      <div className={styles.content}>
        <MessageContentView line={line} state={state} />
      </div>
      {line.unsent && <SendingMark line={line} state={state} />}
    </div>
  )
})

function MessageContentView({ line, state }: MessageCellProps) {
  const { type, isSender, content } = line.message
  const text = content ? displayText(content) : ''
  const link = content ? cardLink(content) : ''
  // Nobody but the platform writes where nobody can answer.
  const source = state.chat.canWrite ? 'elsewhere' : 'platform'
  const open = link ? () => openMessageLink(state.context, link, source) : undefined
  switch (content && type) {
    case MessageType.text:
      return <TextBubble text={text} onTap={open} />
    case MessageType.card: {
      const { text: title, imgUrl } = content?.cardContent ?? {}
      if (imgUrl) return <ImageCardCell text={title ?? ''} imageUrl={imgUrl} onTap={open} />
      return <TextBubble text={title ?? ''} onTap={open} />
    }
    case MessageType.gift:
      return (
        <GiftMessageCell
          isSender={isSender}
          counterpartName={nameOf(state.peer)}
          gift={content?.giftContent}
        />
      )
    default:
      nativeLogError(`lorvan == MessageCell -- _children() -- msg type error : ${type}`)
      return <TextBubble text="[不支持的消息类型，请升级最新版本查看]" onTap={open} />
  }
}

/** With something to open it looks like a link. */
function TextBubble({ text, onTap }: { text: string; onTap?: () => void }) {
  if (!onTap) return <p className={styles.bubble}>{text}</p>
  return (
    <button type="button" className={`${styles.bubble} ${styles.link}`} onClick={onTap}>
      {text}
    </button>
  )
}

function SendingMark({ line, state }: MessageCellProps) {
  if (line.unsent === 'sending')
    return (
      <span className={styles.sending} role="status" aria-label="正在发送">
        <ProgressRing size={14} stroke={1.5} />
      </span>
    )
  return (
    <button
      type="button"
      className={styles.failed}
      data-reach
      aria-label="重新发送"
      onClick={() => state.chat.sendAgain(line, state.context)}
    >
      !
    </button>
  )
}
