/** `resumed`: on screen and in use; `inactive`: seen but not in front; `paused`: in the background. */
export type AppLifecycleState = 'resumed' | 'inactive' | 'paused'

type Listener = (state: AppLifecycleState) => void

const isHidden = () => typeof document !== 'undefined' && document.visibilityState === 'hidden'

class AppLifecycle {
  state: AppLifecycleState = isHidden() ? 'paused' : 'resumed'
  #listeners = new Set<Listener>()

  constructor() {
    if (typeof document === 'undefined') return
    document.addEventListener('visibilitychange', () => this.change(isHidden() ? 'paused' : 'resumed'))
    window.addEventListener('blur', () => this.state === 'resumed' && this.change('inactive'))
    window.addEventListener('focus', () => !isHidden() && this.change('resumed'))
  }

  change(state: AppLifecycleState): void {
    if (state === this.state) return
    this.state = state
    for (const listener of [...this.#listeners]) listener(state)
  }

  listen(listener: Listener): () => void {
    this.#listeners.add(listener)
    return () => this.#listeners.delete(listener)
  }
}

export const appLifecycle = new AppLifecycle()
