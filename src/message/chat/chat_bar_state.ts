import { observable } from 'mobx'
import { charactersOf } from '../../base/utils/common_util'
import { windowMetrics } from '../../platform/host/window_metrics'
import { PageState } from '../../platform/pages/page_state'
import type { PrivateChatPageState } from './private_chat_page_state'

/** Three rows of emoji on a screen 375 wide, with the dots below them. */
const PANEL_ROWS = 3 / 7
const PANEL_DOTS = 40
/** A keyboard is up by then, or there is none. */
const KEYBOARD_COMES = 400

/** The field of a chat, and what types into it: the keyboard and the emoji panel take turns in the same place. */
export class ChatBarState extends PageState {
  @observable accessor emojiPanelOpen = false
  /** The panel has made way for a keyboard that is not there yet. */
  @observable accessor awaitsKeyboard = false
  /** The panel comes and goes by itself. With a keyboard in its place, that moves already. */
  @observable accessor slides = false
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
    const { width, bottomInset, lastKeyboard } = windowMetrics
    return Math.max(Math.round(width * PANEL_ROWS) + PANEL_DOTS + bottomInset, lastKeyboard)
  }

  /** The field has got the keyboard. */
  readonly handleFocus = (): void => {
    this.slides = false
    if (!this.emojiPanelOpen) return
    this.#showPanel(false)
    this.awaitsKeyboard = true
    this.#stopWaiting()
    this.#stopWaiting = this.after(KEYBOARD_COMES, () => (this.awaitsKeyboard = false))
  }

  /** The view takes the keyboard from a field that has it. */
  toggleEmojiPanel(hasKeyboard: boolean): void {
    this.#stopWaiting()
    this.awaitsKeyboard = false
    this.slides = !hasKeyboard
    this.#showPanel(!this.emojiPanelOpen)
  }

  #showPanel(open: boolean): void {
    this.emojiPanelOpen = open
    // As with a keyboard, the first back key closes only the panel.
    this.context.route.onBack = open
      ? () => {
          this.closePanel()
          return false
        }
      : undefined
  }

  readonly closePanel = (): void => {
    if (this.emojiPanelOpen) this.toggleEmojiPanel(false)
  }

  /** Always at the end, wherever the caret was. */
  readonly appendEmoji = (emoji: string): void => {
    this.chat.draft += emoji
  }

  /** A whole one, whatever it is made of. */
  readonly deleteLastCharacter = (): void => {
    this.chat.draft = charactersOf(this.chat.draft).slice(0, -1).join('')
  }

  readonly send = (): void => {
    const { draft } = this.chat
    this.chat.draft = ''
    this.chat.sendText(draft, this.context)
  }
}
