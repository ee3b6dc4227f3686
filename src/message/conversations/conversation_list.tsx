import { observer } from 'mobx-react-lite'
import { keyOfConversation } from '../../app/session/conversation_lists'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import styles from './conversation_list.module.css'
import { ConversationListItem } from './conversation_list_item'
import type { ConversationListState } from './conversation_list_state'

const TEXTS = {
  conversations: '您还没有私信，快去聊天吧!',
  greetings: <span className={styles.nobody}>还没有人和你打招呼哟~</span>,
  notices: <span className={styles.nobody}>还没有系统消息哟~</span>,
}

/** The rows of a list of conversations, or what it says without any. */
export const ConversationList = observer(function ConversationList(props: {
  state: ConversationListState
  className?: string
}) {
  const { state, className } = props
  const { kind } = state.options
  return (
    <PagedListView
      list={state}
      className={className}
      picture={kind === 'conversations' ? 'live_empty' : undefined}
      emptyText={TEXTS[kind]}
    >
      <LongList rows={state.rows} rowKey={keyOfConversation} rowHeight={80}>
        {conversation => (
          <ConversationListItem
            conversation={conversation}
            onTap={state.openConversation}
            onDelete={state.remove}
          />
        )}
      </LongList>
    </PagedListView>
  )
})
