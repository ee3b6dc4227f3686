/** For the end of a gesture: what lies under the finger or the mouse then was not clicked. */
export function ignoreNextClick(): void {
  const stop = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', stop, { capture: true, once: true })
  // That of a finger comes a little later, or not at all.
  setTimeout(() => window.removeEventListener('click', stop, { capture: true }), 100)
}
