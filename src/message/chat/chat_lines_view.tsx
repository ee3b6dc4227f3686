import { observer } from 'mobx-react-lite'
import { useLayoutEffect, useRef, useState } from 'react'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { ListEmptyView, ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { LongList } from '../../ui/lists/long_list'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { ScrollController } from '../../ui/lists/scroll_controller'
import { type ChatLine, isWritten } from './chat_lines'
import styles from './chat_lines_view.module.css'
import { MessageCell } from './message_cell'
import { NewestLine } from './newest_line'
import type { PrivateChatPageState } from './private_chat_page_state'

/** A message of one line. */
const LINE_HEIGHT = 59

/** The messages, the newest one at the lower edge. Older ones come before the first one is reached. */
export const ChatLinesView = observer(function ChatLinesView({ state }: { state: PrivateChatPageState }) {
  const { reader, linesWithTimes: lines } = state.chat
  const [scroll] = useState(() => new ScrollController())
  const [newest] = useState(() => new NewestLine(scroll))
  const before = useRef<readonly ChatLine[]>([])
  const growsUpwards = lines.length > before.current.length && lines.at(-1) === before.current.at(-1)
  const loadOlder = useRef(() => {})
  loadOlder.current = () => {
    if (scroll.element && scroll.offset < scroll.element.clientHeight * 2)
      void reader.loadOlder(state.context)
  }

  useLayoutEffect(() => (scroll.element ? newest.follow(scroll.element) : undefined), [scroll, newest])
  useLayoutEffect(() => scroll.listen(() => loadOlder.current()), [scroll])
  useLayoutEffect(() => {
    const lastBefore = before.current.at(-1)?.key
    const place = lines.findLastIndex(({ key }) => key === lastBefore)
    const added = lines.slice(place + 1).filter(isWritten).length
    if (place >= 0 && added > 0) newest.expect(added, { isOwn: lines.at(-1)?.unsent === 'sending' })
    if (before.current.length === 0) scroll.scrollToEnd()
    before.current = lines
    loadOlder.current()
  }, [lines, newest, scroll])

  return (
    <div className={styles.place}>
      <ScrollArea controller={scroll} className={styles.lines}>
        <div className={styles.above}>{reader.loadOlder.busy && <ProgressRing size={20} stroke={2} />}</div>
        {lines.length === 0 && (
          <div className={styles.standIn}>
            <StandIn state={state} />
          </div>
        )}
        <LongList rows={lines} rowKey={keyOf} rowHeight={LINE_HEIGHT} growsUpwards={growsUpwards}>
          {line => <MessageCell line={line} state={state} />}
        </LongList>
      </ScrollArea>
      <MissedLines newest={newest} />
    </div>
  )
})

const MissedLines = observer(function MissedLines({ newest }: { newest: NewestLine }) {
  if (newest.missed === 0) return null
  return (
    <button type="button" className={styles.missed} onClick={newest.show}>
      {newest.missed}条新消息
    </button>
  )
})

const keyOf = ({ key }: ChatLine) => key

/** In place of the messages. A chat that begins has none, and says nothing. */
const StandIn = observer(function StandIn({ state }: { state: PrivateChatPageState }) {
  const { reader, canWrite } = state.chat
  const { isWaiting, failure } = reader
  if (isWaiting) return <ListLoadingView onRetry={state.loadNew} />
  if (failure?.answered) return <ListEmptyView text={failure.text} onRetry={state.loadNew} />
  if (failure) return <NoNetworkEmptyView onRetry={state.loadNew} />
  return canWrite ? null : <ListEmptyView text="还没有系统消息哟~" />
})
