import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { ConversationList } from './conversation_list'
import { ConversationListState } from './conversation_list_state'
import styles from './message_tab_page.module.css'

/** The home page's tab of conversations. */
export const MessageTabPage = observer(function MessageTabPage() {
  const state = usePageState(parent => new ConversationListState(parent, { kind: 'conversations' }))
  return (
    <div className={styles.page}>
      <header className={styles.head}>
        <h1 className={styles.title}>消息</h1>
        <IconButton icon="message_friend" size={20} label="好友" onTap={() => void state.openFriends()} />
      </header>
      <ConversationList state={state} className={styles.list} />
    </div>
  )
})
