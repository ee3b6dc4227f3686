/** Gives an element the keyboard without the browser's scrolling, which would move the whole page. Also a `ref`. */
export function focusInPlace(element: HTMLElement | null | undefined): void {
  element?.focus({ preventScroll: true })
}
