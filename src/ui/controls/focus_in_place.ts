import { showKeyboard } from '../../channels/base_channel'
import { hostPort } from '../../platform/host/host_port'

/** A page has come by then. */
const KEYBOARD = 500

/** Gives an element the focus without the browser's scrolling, which would move the whole page. */
export function focusInPlace(element: HTMLElement | null | undefined): void {
  element?.focus({ preventScroll: true })
}

/** As above, with the keyboard, which an iPhone does not raise by itself for a field that was not touched. Also a `ref`. */
export function takeKeyboard(field: HTMLInputElement | null): void {
  focusInPlace(field)
  if (!field || hostPort.facts.platform !== 'ios') return
  setTimeout(() => {
    if (document.activeElement === field) showKeyboard()
  }, KEYBOARD)
}

/** As above, behind what is written in the field already. */
export function focusAtEnd(field: HTMLInputElement | null): void {
  takeKeyboard(field)
  field?.setSelectionRange(field.value.length, field.value.length)
}
