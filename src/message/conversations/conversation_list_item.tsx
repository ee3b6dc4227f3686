import { lineOf } from '../../base/utils/common_util'
import { ContactType, type Conversation } from '../../net/message/conversation'
import { previewText } from '../../net/message/private_chat_message'
import { usePageContext } from '../../platform/pages/page_views'
import { useLongPress } from '../../ui/controls/long_press'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { formatConversationTime } from '../message_time'
import styles from './conversation_list_item.module.css'

interface ConversationListItemProps {
  conversation: Conversation
  onTap: (conversation: Conversation) => void
  /** Offered where it can be done: notices stay, and so does the entry for all greetings. */
  onDelete: (conversation: Conversation) => unknown
}

/** What an entry shows that has no face of its own. */
const GROUPS: Record<number, { name: string; icon: string }> = {
  [ContactType.greeting]: { name: '打招呼', icon: 'message_greeting' },
  [ContactType.notice]: { name: '官方通知', icon: 'message_system' },
}

/** Whom a conversation is with, its last message, when that came and how many are unread. */
export function ConversationListItem({ conversation, onTap, onDelete }: ConversationListItemProps) {
  const { contactType, peerId, contactUser, lastMsg, updateTime, unreadCount } = conversation
  const context = usePageContext()
  const group = GROUPS[contactType]
  const askToDelete = () =>
    showActionSheet(context, [
      { label: '删除', isDestructive: true, onTap: () => void onDelete(conversation) },
    ])
  const canDelete = contactType !== ContactType.notice && peerId !== 0
  const longPress = useLongPress(canDelete ? askToDelete : undefined)
  return (
    <button type="button" className={styles.row} onClick={() => onTap(conversation)} {...longPress}>
      {group && !contactUser?.portrait ? (
        <Icon name={group.icon} size={50} />
      ) : (
        <Avatar url={contactUser?.portrait} size={50} />
      )}
      <span className={styles.texts}>
        <span className={styles.name}>{contactUser?.nick || group?.name || peerId}</span>
        <span className={styles.preview}>{lastMsg && lineOf(previewText(lastMsg))}</span>
      </span>
      <span className={styles.side}>
        <time className={styles.time}>{formatConversationTime(updateTime)}</time>
        {unreadCount > 0 && <span className={styles.unread}>{unreadCount > 99 ? '99+' : unreadCount}</span>}
      </span>
    </button>
  )
}
