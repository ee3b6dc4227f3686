export type PagerAxis = 'x' | 'y'

/**
 * Whether a list between an element and the pager around it scrolls the pager's way. It keeps what comes from there,
 * also at its end: who reads does not want to turn the page.
 */
export function scrollsInside(from: Element, pager: Element, axis: PagerAxis): boolean {
  for (let element: Element | null = from; element && element !== pager; element = element.parentElement) {
    const [all, size] =
      axis === 'x' ? [element.scrollWidth, element.clientWidth] : [element.scrollHeight, element.clientHeight]
    if (all <= size + 1) continue
    const { overflowX, overflowY } = getComputedStyle(element)
    if (/auto|scroll/.test(axis === 'x' ? overflowX : overflowY)) return true
  }
  return false
}
