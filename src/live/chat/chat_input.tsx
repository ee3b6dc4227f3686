import { observer } from 'mobx-react-lite'
import { hostPort } from '../../platform/host/host_port'
import { usePageState } from '../../platform/pages/page_views'
import { focusAtEnd } from '../../ui/controls/focus_in_place'
import { TextField } from '../../ui/controls/text_field'
import { localImageUrl } from '../../ui/pictures/image_url'
import { type BarrageType, kindOf } from './barrage_type'
import styles from './chat_input.module.css'
import { type ChatInputOptions, ChatInputState } from './chat_input_state'

/** The chat input above the keyboard. A tap beside it closes it. */
export function BottomInputDialogWidget(options: ChatInputOptions) {
  const state = usePageState(parent => new ChatInputState(parent, options))
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only holds the keyboard open
    <div
      className={styles.input}
      data-platform={hostPort.facts.platform}
      // A button that took the focus from the field would close the keyboard under it.
      onMouseDown={event => event.target instanceof HTMLInputElement || event.preventDefault()}
    >
      <button
        type="button"
        className={styles.above}
        aria-label="关闭"
        tabIndex={-1}
        onClick={() => state.close()}
      />
      <QuickChatBar state={state} />
      <BarrageTypeBar state={state} />
      <ChatInputRow state={state} />
    </div>
  )
}

const QuickChatBar = observer(function QuickChatBar({ state }: { state: ChatInputState }) {
  return (
    <div className={styles.phrases}>
      {state.quickPhrases.map(phrase => (
        <button key={phrase} type="button" className={styles.phrase} onClick={() => state.sendPhrase(phrase)}>
          {phrase}
        </button>
      ))}
    </div>
  )
})

const BarrageTypeBar = observer(function BarrageTypeBar({ state }: { state: ChatInputState }) {
  return (
    <div className={styles.types} role="radiogroup" aria-label="消息类型">
      {state.types.map(type => (
        <BarrageTypeButton
          key={type}
          type={type}
          isSelected={type === state.selected}
          onSelect={() => state.select(type)}
        />
      ))}
      <span className={styles.typeLabel}>{kindOf(state.selected).label}</span>
    </div>
  )
})

function BarrageTypeButton(props: { type: BarrageType; isSelected: boolean; onSelect: () => void }) {
  const { label, icon } = kindOf(props.type)
  const picture = props.isSelected ? 'enable' : `${hostPort.facts.platform}_disable`
  return (
    // biome-ignore lint/a11y/useSemanticElements: a radio button would take the focus from the text
    <button
      type="button"
      role="radio"
      className={styles.type}
      aria-checked={props.isSelected}
      aria-label={label}
      onClick={props.onSelect}
    >
      <img src={localImageUrl(`barrage_${icon}_${picture}`)} alt="" width={25} height={25} />
    </button>
  )
}

const ChatInputRow = observer(function ChatInputRow({ state }: { state: ChatInputState }) {
  return (
    <form
      className={styles.row}
      onSubmit={event => {
        event.preventDefault()
        state.submit()
      }}
    >
      <span className={styles.box}>
        <TextField
          ref={focusAtEnd}
          className={styles.field}
          value={state.text}
          placeholder={state.placeholder}
          aria-label="聊天内容"
          maxLength={state.maxLength}
          enterKeyHint="send"
          autoCapitalize="none"
          autoComplete="off"
          onTyped={text => state.changeText(text)}
        />
        {state.counter && <span className={styles.counter}>{state.counter}</span>}
      </span>
      <button type="button" className={styles.send} data-acts onClick={() => state.send()}>
        发送
      </button>
    </form>
  )
})
