/** A `ref` for the field that has the keyboard at once. Without the browser's scrolling, which would move the page. */
export function focusField(field: HTMLInputElement | null): void {
  field?.focus({ preventScroll: true })
}
