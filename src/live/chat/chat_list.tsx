import { observer } from 'mobx-react-lite'
import {
  type MouseEvent,
  type RefObject,
  type UIEvent,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { DragScroll } from '../../ui/lists/drag_scroll'
import { ScrollController } from '../../ui/lists/scroll_controller'
import { ScrollEdgeFade } from '../../ui/lists/scroll_edge_fade'
import { CHAT_HEIGHT, chatHeightBelowVideos } from '../distances'
import type { RoomSpecialEffectMessage } from '../room_messages'
import styles from './chat_list.module.css'
import { authorOf, type ChatLine, PRIVATE_ALBUM_LINE, type RoomChatListState } from './chat_list_state'
import { ChatMessageItem } from './chat_message_item'

interface RoomChatListProps {
  state: RoomChatListState
  /** Above the chat's input and the keyboard. */
  raised: boolean
}

/** The public chat at the lower left of a live room. Above its lines and for taps beside them, it is not there. */
export const RoomChatList = observer(function RoomChatList(props: RoomChatListProps) {
  const { state, raised } = props
  const { rows, soughtLine, room } = state
  const [scroll] = useState(() => new ScrollController())
  const list = useRef<HTMLOListElement>(null)
  useNewestLine(state, rows, scroll, list)
  useEffect(
    () => (scroll.element ? new DragScroll(scroll.element, () => null).listen() : undefined),
    [scroll],
  )
  useLayoutEffect(() => {
    if (soughtLine) showInMiddle(scroll, list.current?.querySelector(`[data-line="${soughtLine.id}"]`))
  }, [soughtLine, scroll])
  const mentionAuthor = useCallback(
    (message: RoomSpecialEffectMessage) => {
      const user = authorOf(message)
      if (user?.nick && user.id !== room.ownUid) AppEventBus.fire(new SelectItemChatEvent(user.nick, user.id))
    },
    [room],
  )
  const follow = useCallback(
    (message: RoomSpecialEffectMessage) => {
      if (message.tp === PRIVATE_ALBUM_LINE) void state.openPrivateAlbum()
      else room.showPerson(authorOf(message), { pos: 2 })
    },
    [room, state],
  )
  const onScroll = ({ currentTarget: { scrollTop, scrollHeight, clientHeight } }: UIEvent) =>
    state.handleScroll(-scrollTop, scrollHeight - clientHeight + scrollTop)
  return (
    <section
      className={styles.chat}
      aria-label="公聊"
      data-raised={raised || undefined}
      data-linked={room.sharesScreen || undefined}
      style={{
        width: `${room.isOwn ? 80 : 75}%`,
        height: room.sharesScreen ? chatHeightBelowVideos(room.isOwn) : CHAT_HEIGHT,
      }}
    >
      <ScrollEdgeFade controller={scroll} reverse>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: what lies below has its own buttons */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: what lies below has its own buttons */}
        <div
          ref={scroll.attach}
          className={styles.scroller}
          onScroll={onScroll}
          onClick={tapBelow}
          data-scroller
        >
          <ol ref={list} className={styles.lines}>
            {rows.map(({ id, message }) => (
              <li key={id} data-line={id} data-sought={soughtLine?.id === id || undefined}>
                <ChatMessageItem message={message} onTap={follow} onNameTap={mentionAuthor} />
              </li>
            ))}
          </ol>
        </div>
      </ScrollEdgeFade>
      <ChatHint state={state} />
    </section>
  )
})

/** Only a drag beside a line is meant for the chat. */
function tapBelow({ target, currentTarget: list, clientX, clientY }: MouseEvent): void {
  if ((target as Element).closest('li > *')) return
  const below = document.elementsFromPoint(clientX, clientY).find(element => !list.contains(element))
  below?.dispatchEvent(new window.MouseEvent('click', { bubbles: true, cancelable: true, clientX, clientY }))
}

/** Keeps the newest line in view; new ones push the others up. */
function useNewestLine(
  state: RoomChatListState,
  rows: readonly ChatLine[],
  scroll: ScrollController,
  list: RefObject<HTMLOListElement | null>,
): void {
  const seen = useRef<ChatLine | undefined>(undefined)
  useLayoutEffect(() => {
    const before = seen.current
    seen.current = rows.at(-1)
    if (state.isReading || !list.current) return
    // In a flood nothing stays that could be followed: the lines just change, and nothing is measured.
    const stays = before && rows.includes(before)
    if (!stays && state.below === 0) return
    const below = -scroll.offset
    if (below > 0) scroll.scrollTo(0)
    const last = stays && list.current.querySelector<HTMLElement>(`[data-line="${before.id}"]`)
    if (!last) return
    const added = list.current.offsetHeight - last.offsetTop - last.offsetHeight
    const way = Math.min(added + below, CHAT_HEIGHT)
    if (way < 1) return
    list.current.animate([{ transform: `translateY(${way}px)` }, { transform: 'none' }], {
      duration: 250,
      easing: 'cubic-bezier(0, 0, 0.58, 1)',
    })
  }, [state, rows, scroll, list])
}

function showInMiddle(scroll: ScrollController, line: Element | null | undefined): void {
  const { element } = scroll
  if (!element || !line) return
  const middle = (box: DOMRect) => box.top + box.height / 2
  element.scrollTop += middle(line.getBoundingClientRect()) - middle(element.getBoundingClientRect())
}

const ChatHint = observer(function ChatHint({ state }: { state: RoomChatListState }) {
  if (state.mentionHintShown) {
    return (
      <button key="mention" type="button" className={styles.hint} onClick={() => state.openMention()}>
        <Arrow up />
        有人@你
      </button>
    )
  }
  if (state.newMessageCount === 0) return null
  return (
    <button key="new" type="button" className={styles.hint} onClick={() => state.openNewMessages()}>
      <Arrow />
      {state.newMessageCount}条新消息
    </button>
  )
})

function Arrow({ up = false }) {
  return (
    <svg
      width="16"
      height="16"
      viewBox="0 0 16 16"
      aria-hidden="true"
      transform={up ? 'scale(1 -1)' : undefined}
    >
      <path
        d="M8 2.5v8m-4-4 4 4 4-4M3.5 13.5h9"
        fill="none"
        stroke="currentColor"
        strokeWidth="1.6"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  )
}
