/** Of all sheets of messages over a live room, which lie one above the other; the lower one while a keyboard is up. */
const AT_REST = 450
const RAISED = 400

/** As a CSS length. `panelHeight`: what lies below the field in the place of a keyboard. */
export function messageSheetHeight(panelHeight = 0): string {
  const below = 'var(--covered) + var(--keyboard-taken)'
  const besidePanel = `${RAISED}px + max(0px, ${panelHeight}px - (${below}))`
  return `max(${AT_REST}px + var(--bottom-inset) - (${below}), ${besidePanel})`
}
