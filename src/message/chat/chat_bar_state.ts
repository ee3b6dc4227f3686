import { observable } from 'mobx'
import { PageState } from '../../platform/page_state'
import { windowMetrics } from '../../platform/window_metrics'
import type { PrivateChatPageState } from './private_chat_page_state'

/** Three rows of emoji on a screen 375 wide, with the dots below them. */
const PANEL_ROWS = 3 / 7
const PANEL_DOTS = 40
/** The sheet over a live room, without what lies below its field. */
const AT_REST = 450
const RAISED = 400
/** A keyboard is up by then, or there is none. */
const KEYBOARD_COMES = 400

/** The field of a chat, and what types into it: the keyboard and the emoji panel take turns in the same place. */
export class ChatBarState extends PageState {
  @observable accessor isFocused = false
  @observable accessor emojiPanelOpen = false
  /** The panel has made way for a keyboard that is not there yet. */
  @observable accessor awaitsKeyboard = false
  /** The page of emoji to open next time. */
  emojiPage = 0
  #stopWaiting = () => {}

  constructor(readonly page: PrivateChatPageState) {
    super(page)
  }

  get chat() {
    return this.page.chat
  }

  /** What is kept free below the field, as high as the keyboard, so that nothing moves when one replaces the other. */
  get panelHeight(): number {
    if (!this.emojiPanelOpen && !this.awaitsKeyboard) return 0
    return Math.max(Math.round(windowMetrics.width * PANEL_ROWS) + PANEL_DOTS, windowMetrics.lastKeyboard)
  }

  /** As a CSS length: what lies below the field comes on top of it. */
  get sheetHeight(): string {
    const isRaised = this.isFocused || this.panelHeight > 0
    const free = 'max(var(--keyboard-height), var(--bottom-inset)) - var(--keyboard-taken)'
    return `calc(${isRaised ? RAISED : AT_REST}px + max(0px, ${this.panelHeight}px - ${free}))`
  }

  readonly handleBlur = (): void => {
    this.isFocused = false
  }

  /** The field has got the keyboard. */
  readonly handleFocus = (): void => {
    this.isFocused = true
    if (!this.emojiPanelOpen) return
    this.emojiPanelOpen = false
    this.awaitsKeyboard = true
    this.#stopWaiting()
    this.#stopWaiting = this.after(KEYBOARD_COMES, () => (this.awaitsKeyboard = false))
  }

  /** The view takes the keyboard from the field. */
  readonly toggleEmojiPanel = (): void => {
    this.#stopWaiting()
    this.awaitsKeyboard = false
    this.emojiPanelOpen = !this.emojiPanelOpen
  }

  readonly closePanel = (): void => {
    this.emojiPanelOpen = false
  }

  /** Always at the end, wherever the caret was. */
  readonly appendEmoji = (emoji: string): void => {
    this.chat.draft += emoji
  }

  /** A whole one, whatever it is made of. */
  readonly deleteLastCharacter = (): void => {
    const characters = [...new Intl.Segmenter('zh').segment(this.chat.draft)]
    this.chat.draft = this.chat.draft.slice(0, characters.at(-1)?.index ?? 0)
  }

  readonly send = (): void => {
    const { draft } = this.chat
    this.chat.draft = ''
    this.chat.sendText(draft)
  }
}
