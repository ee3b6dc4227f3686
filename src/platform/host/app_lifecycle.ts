import { observable } from 'mobx'

/** `resumed`: on screen and in use; `inactive`: seen but not in front; `paused`: in the background. */
export type AppLifecycleState = 'resumed' | 'inactive' | 'paused'

type Listener = (state: AppLifecycleState) => void

/** After its time in the background a phone may bring at once what it has held back. */
const CATCHING_UP = 500

const isHidden = () => typeof document !== 'undefined' && document.visibilityState === 'hidden'

class AppLifecycle {
  @observable accessor state: AppLifecycleState = isHidden() ? 'paused' : 'resumed'
  #listeners = new Set<Listener>()
  #isCatchingUp = false

  constructor() {
    if (typeof document === 'undefined') return
    document.addEventListener('visibilitychange', () => this.change(isHidden() ? 'paused' : 'resumed'))
    window.addEventListener('blur', () => {
      // A web page in one of the app's own frames takes the focus, too.
      const stays = document.activeElement instanceof HTMLIFrameElement
      if (!stays && this.state === 'resumed') this.change('inactive')
    })
    window.addEventListener('focus', () => !isHidden() && this.change('resumed'))
  }

  change(state: AppLifecycleState): void {
    if (state === this.state) return
    if (this.state === 'paused') this.#catchUp()
    this.state = state
    for (const listener of [...this.#listeners]) listener(state)
  }

  /** Nobody was there to see what comes now. */
  get isUnseen(): boolean {
    return this.state === 'paused' || this.#isCatchingUp
  }

  #catchUp(): void {
    this.#isCatchingUp = true
    setTimeout(() => {
      this.#isCatchingUp = false
    }, CATCHING_UP)
  }

  listen(listener: Listener): () => void {
    this.#listeners.add(listener)
    return () => this.#listeners.delete(listener)
  }
}

export const appLifecycle = new AppLifecycle()
