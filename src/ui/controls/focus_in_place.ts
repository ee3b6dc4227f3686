/** Gives an element the keyboard without the browser's scrolling, which would move the whole page. Also a `ref`. */
export function focusInPlace(element: HTMLElement | null | undefined): void {
  element?.focus({ preventScroll: true })
}

/** As above, behind what is written in a field already. */
export function focusAtEnd(field: HTMLInputElement | null): void {
  focusInPlace(field)
  field?.setSelectionRange(field.value.length, field.value.length)
}
