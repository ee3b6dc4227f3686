import { type ReactNode, useLayoutEffect, useRef } from 'react'

interface FadeInOptions {
  /** Milliseconds. */
  duration: number
  delay: number
}

/** Shows and hides one `FadeInView`. Without a view it only remembers whether it is shown. */
export class FadeController {
  #view: HTMLElement | null = null
  #fade: Animation | null = null
  #isShown = false

  /** False from `hide`, or from the start of a fade to its end. */
  get isShown(): boolean {
    return this.#isShown
  }

  show(): void {
    this.#set(true)
  }

  hide(): void {
    this.#set(false)
  }

  /** Hides the view at once and lets it appear after the delay. Does nothing without a view. */
  fadeIn({ duration, delay }: FadeInOptions): void {
    this.hide()
    if (!this.#view) return
    const fade = this.#view.animate([{ opacity: 0 }, { opacity: 1 }], { duration, delay, easing: 'linear' })
    this.#fade = fade
    fade.finished.then(
      () => this.show(),
      () => {},
    )
  }

  /** For `FadeInView`. */
  attach(view: HTMLElement | null): void {
    this.#fade?.cancel()
    this.#view = view
    this.#set(this.#isShown)
  }

  #set(shown: boolean): void {
    this.#fade?.cancel()
    this.#fade = null
    this.#isShown = shown
    if (!this.#view) return
    this.#view.style.opacity = shown ? '1' : '0'
    this.#view.inert = !shown
  }
}

interface FadeInViewProps {
  controller: FadeController
  children: ReactNode
  className?: string
}

/** Keeps its content in place, seen or unseen, as its controller says. Unseen at first. */
export function FadeInView({ controller, children, className }: FadeInViewProps) {
  const view = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    controller.attach(view.current)
    return () => controller.attach(null)
  }, [controller])
  return (
    <div ref={view} className={className} style={{ opacity: 0 }}>
      {children}
    </div>
  )
}
