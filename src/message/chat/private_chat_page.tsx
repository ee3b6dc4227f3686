import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import type { PageValues } from '../../app/router/pages'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { Page } from '../../ui/page_bar'
import { messageSheetHeight } from '../sheet_height'
import { ChatBar } from './chat_bar'
import { ChatBarState } from './chat_bar_state'
import { ChatLinesView } from './chat_lines_view'
import { showChatMenu } from './chat_menu'
import styles from './private_chat_page.module.css'
import { PrivateChatPageState } from './private_chat_page_state'

/** What the user and somebody else write to each other: a page, or a sheet over a live room. */
export const PrivateChatPage = observer(function PrivateChatPage(values: PageValues['privateChat']) {
  const state = usePageState(parent => new PrivateChatPageState(parent, values))
  const bar = usePageState(() => new ChatBarState(state))
  const { peer, isInRoom, chat, context } = state
  const title = nameOf(peer)
  const body = (
    <div
      className={styles.body}
      style={{ '--panel': `${bar.panelHeight}px` } as CSSProperties}
      data-in-room={isInRoom || undefined}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the button of the panel does the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the button of the panel does the same */}
      <div className={styles.lines} onClick={bar.closePanel}>
        <ChatLinesView state={state} />
      </div>
      {chat.canWrite && <ChatBar state={bar} />}
    </div>
  )
  if (isInRoom)
    return (
      <Sheet
        title={title}
        showBack
        height={messageSheetHeight(bar.panelHeight)}
        className={bar.slides ? styles.sliding : undefined}
      >
        {body}
      </Sheet>
    )
  return (
    <Page
      title={title}
      actions={chat.canWrite && <MoreButton onTap={() => showChatMenu(context, peer.id)} />}
    >
      {body}
    </Page>
  )
})

function MoreButton({ onTap }: { onTap: () => void }) {
  return (
    <button type="button" className={styles.more} aria-label="更多" onClick={onTap}>
      <svg width="24" height="24" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
        <circle cx="5" cy="12" r="2" />
        <circle cx="12" cy="12" r="2" />
        <circle cx="19" cy="12" r="2" />
      </svg>
    </button>
  )
}
