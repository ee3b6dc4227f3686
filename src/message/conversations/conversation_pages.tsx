import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../app/router/pages'
import { usePageState } from '../../platform/pages/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { Page } from '../../ui/page_bar'
import { messageSheetHeight } from '../sheet_height'
import { ConversationList } from './conversation_list'
import { type ConversationListOptions, ConversationListState } from './conversation_list_state'

/** The conversations as a sheet over a live room, or over a page that must stay. */
export function MessageSheet() {
  return <ConversationPage title="消息" kind="conversations" fromLiveRoom />
}

export function GreetingList({ fromLiveRoom }: PageValues['greetings']) {
  return <ConversationPage title="打招呼" kind="greetings" fromLiveRoom={fromLiveRoom} />
}

export function SystemMessageList({ fromLiveRoom }: PageValues['notices']) {
  return <ConversationPage title="系统消息" kind="notices" fromLiveRoom={fromLiveRoom} />
}

const ConversationPage = observer(function ConversationPage(
  props: ConversationListOptions & { title: string },
) {
  const { title, ...options } = props
  const state = usePageState(parent => new ConversationListState(parent, options))
  const list = <ConversationList state={state} />
  if (options.fromLiveRoom)
    return (
      <Sheet title={title} showBack={options.kind !== 'conversations'} height={messageSheetHeight()}>
        {list}
      </Sheet>
    )
  return <Page title={title}>{list}</Page>
})
