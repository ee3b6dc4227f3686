import { observer } from 'mobx-react-lite'
import { useLayoutEffect, useRef } from 'react'
import { EmojiPanel } from '../../ui/controls/emoji_panel'
import styles from './chat_bar.module.css'
import type { ChatBarState } from './chat_bar_state'
import { emojis } from './emojis'

/** Where a message is written, with the emoji panel in the place of the keyboard. */
export const ChatBar = observer(function ChatBar({ state: bar }: { state: ChatBarState }) {
  const field = useRef<HTMLInputElement>(null)
  const { draft } = bar.chat
  // An emoji at the end of a long text is seen also while the keyboard is closed.
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each change
  useLayoutEffect(() => {
    const { current } = field
    if (current && document.activeElement !== current) current.scrollLeft = current.scrollWidth
  }, [draft])
  const toggle = () => {
    bar.toggleEmojiPanel(document.activeElement === field.current)
    field.current?.blur()
  }
  return (
    <form
      className={styles.bar}
      // A button that took the focus from the field would close the keyboard.
      onMouseDown={event => event.target instanceof HTMLInputElement || event.preventDefault()}
      onSubmit={event => {
        event.preventDefault()
        bar.send()
        if (bar.page.isInRoom) field.current?.blur()
      }}
    >
      <div className={styles.row}>
        <input
          ref={field}
          className={styles.field}
          value={draft}
          placeholder="发送消息..."
          aria-label="发送消息"
          enterKeyHint="send"
          autoComplete="off"
          onFocus={bar.handleFocus}
          onChange={event => (bar.chat.draft = event.target.value)}
        />
        <button type="button" className={styles.send} data-acts onClick={bar.send}>
          发送
        </button>
      </div>
      <div className={styles.tools}>
        <button
          type="button"
          className={styles.emoji}
          aria-label="表情"
          aria-expanded={bar.emojiPanelOpen}
          onClick={toggle}
        >
          <EmojiSign />
        </button>
      </div>
      <div className={styles.below} data-slides={bar.slides || undefined}>
        {bar.emojiPanelOpen && (
          <EmojiPanel
            emojis={emojis}
            initialPage={bar.emojiPage}
            onEmojiTap={({ emoji }) => bar.appendEmoji(emoji)}
            onDelete={bar.deleteLastCharacter}
            onPageChanged={page => (bar.emojiPage = page)}
          />
        )}
      </div>
    </form>
  )
})

function EmojiSign() {
  return (
    <svg width="26" height="26" viewBox="0 0 26 26" aria-hidden="true">
      <circle cx="13" cy="13" r="10.5" fill="none" stroke="currentColor" strokeWidth="2" />
      <circle cx="9.3" cy="10.6" r="1.5" fill="currentColor" />
      <circle cx="16.7" cy="10.6" r="1.5" fill="currentColor" />
      <path
        d="M8 15.2a5.6 5.6 0 0 0 10 0"
        fill="none"
        stroke="currentColor"
        strokeWidth="2"
        strokeLinecap="round"
      />
    </svg>
  )
}
