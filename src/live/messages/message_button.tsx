import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { MessageController } from '../../app/session/message_controller'
import { usePageContext } from '../../platform/page_views'
import { usersOwn } from '../../platform/shared'
import { IconButton } from '../../ui/controls/icon_button'
import { UnreadCountBubble } from '../../ui/people/unread_count_bubble'
import styles from './message_button.module.css'

/** The way from a live room to the user's conversations, with how many messages are unread. */
export const MessageButton = observer(function MessageButton(props: { icon: string; size: number }) {
  const context = usePageContext()
  return (
    <span className={styles.place}>
      <IconButton
        {...props}
        className={styles.button}
        label="私信"
        onTap={() => AppRouter.openPage(context, 'messageSheet')}
      />
      <span className={styles.unread}>
        <UnreadCountBubble total={usersOwn(MessageController).unreadTotal} />
      </span>
    </span>
  )
})
