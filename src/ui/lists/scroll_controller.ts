/** Something that scrolls: a list, or the pages of a pager. */
export interface ScrollSource {
  readonly atEnd: boolean
  /** Tells each change of the place; the function given back ends it. */
  listen(listener: () => void): () => void
}

/** Knows and moves the place of a scrolling element: `<div ref={controller.attach}>`. */
export class ScrollController implements ScrollSource {
  element: HTMLElement | null = null
  #listeners = new Set<() => void>()

  attach = (element: HTMLElement | null): void => {
    this.element?.removeEventListener('scroll', this.#changed)
    this.element = element
    element?.addEventListener('scroll', this.#changed, { passive: true })
  }

  get offset(): number {
    return this.element?.scrollTop ?? 0
  }

  /** False as long as no element is attached. */
  get atEnd(): boolean {
    const { element } = this
    // Places between two pixels are rounded on the way.
    return element !== null && element.scrollTop + element.clientHeight >= element.scrollHeight - 1
  }

  listen(listener: () => void): () => void {
    this.#listeners.add(listener)
    return () => this.#listeners.delete(listener)
  }

  scrollTo(offset: number, { animated = false } = {}): void {
    this.element?.scrollTo({ top: offset, behavior: animated ? 'smooth' : 'instant' })
  }

  scrollToEnd(): void {
    this.scrollTo(this.element?.scrollHeight ?? 0)
  }

  #changed = () => {
    for (const listener of [...this.#listeners]) listener()
  }
}
