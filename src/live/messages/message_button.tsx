import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { preloadPage } from '../../app/router/pages'
import { MessageController } from '../../app/session/message_controller'
import { PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { usersOwn } from '../../platform/shared'
import { IconButton } from '../../ui/controls/icon_button'
import { UnreadCountBubble } from '../../ui/people/unread_count_bubble'
import styles from './message_button.module.css'

/** A moment after the room has begun, so that the first tap finds the code there. */
const PRELOAD = 3000

class MessageButtonState extends PageState {
  protected override start(): void {
    this.after(PRELOAD, () => {
      for (const page of ['messageSheet', 'privateChat'] as const) void preloadPage(page)
    })
  }

  readonly openMessages = (): void => AppRouter.openPage(this.context, 'messageSheet')
}

/** The way from a live room to the user's conversations, with how many messages are unread. */
export const MessageButton = observer(function MessageButton(props: { icon: string; size: number }) {
  const { openMessages } = usePageState(parent => new MessageButtonState(parent))
  return (
    <span className={styles.place}>
      <IconButton {...props} className={styles.button} label="私信" onTap={openMessages} />
      <span className={styles.unread}>
        <UnreadCountBubble total={usersOwn(MessageController).unreadTotal} />
      </span>
    </span>
  )
})
