const listeners = new WeakMap<Element, (onScreen: boolean) => void>()
let observer: IntersectionObserver | null = null

/**
 * Tells whether an element can be seen, now and at each change: neither scrolled away nor on a covered page.
 * Gives back a function that ends it.
 */
export function watchOnScreen(element: Element, listener: (onScreen: boolean) => void): () => void {
  observer ??= new IntersectionObserver(entries => {
    for (const entry of entries) listeners.get(entry.target)?.(entry.isIntersecting)
  })
  listeners.set(element, listener)
  observer.observe(element)
  return () => {
    observer?.unobserve(element)
    listeners.delete(element)
  }
}
