import type { HostFacts } from '../../src/platform/host/host_port'
import type { HostSettings } from '../settings'
import { element } from './element'
import { PicturesBeneath } from './pictures_beneath'

export interface HostScreen {
  close(): void
  /** Completes when the screen has gone, however it went. */
  closed: Promise<void>
}

interface Question {
  title: string
  text: string
  accept: string
  refuse: string
  /** An address; the app's own sign without it. */
  picture?: string
}

/** What services and channels may do on the phone's screen. */
export interface Screens {
  toast(text: string): void
  /** A card at the top of the screen, like a phone's short message. */
  notice(title: string, text: string, open?: () => void): void
  /** A host page over the client. */
  open(title: string, content: Node, look?: 'full' | 'half'): HostScreen
  /** A plain host page with two answers; closing it refuses. */
  ask(question: Question): Promise<boolean>
}

/** The phone: the client's frame, and over it what the host itself shows. */
export class Phone implements Screens {
  readonly frame = element('iframe', { title: '星澜直播', allow: 'autoplay; clipboard-write; fullscreen' })
  readonly beneath = new PicturesBeneath()
  readonly #root: HTMLElement
  readonly #over = element('div', { className: 'over' })
  readonly #clock = element('span')

  constructor(root: HTMLElement, { platform, insets }: Pick<HostSettings, 'platform' | 'insets'>) {
    this.#root = root
    root.dataset.platform = platform
    if (insets) {
      root.dataset.insets = ''
      root.style.setProperty('--top', `${insets[0]}px`)
      root.style.setProperty('--bottom', `${insets[1]}px`)
    }
    const status = element('div', { className: 'status', ariaHidden: 'true' }, this.#clock, element('i'))
    const home = element('div', { className: 'home', ariaHidden: 'true' })
    root.append(this.beneath.element, this.frame, this.#over, status, home)
    this.frame.addEventListener('load', () => this.#staysBesideHalfPages())
    this.#tick()
    setInterval(() => this.#tick(), 10_000)
    this.#fit()
    window.addEventListener('resize', () => this.#fit())
  }

  /** What the status bar and the home line cover. */
  get insets(): HostFacts['insets'] {
    const style = getComputedStyle(this.#root)
    const inset = (name: string) => Number.parseFloat(style.getPropertyValue(name)) || 0
    return { top: inset('--top'), bottom: inset('--bottom') }
  }

  toast(text: string): void {
    this.#show(element('div', { className: 'toast', role: 'status', textContent: text }), 1800)
  }

  notice(title: string, text: string, open?: () => void): void {
    for (const old of this.#over.querySelectorAll('.notice')) old.remove()
    const card = element(
      'button',
      { className: 'notice', type: 'button' },
      element('b', { textContent: title }),
      element('span', { textContent: text }),
    )
    card.addEventListener('click', () => {
      card.remove()
      open?.()
    })
    this.#show(card, 5000)
  }

  open(title: string, content: Node, look: 'full' | 'half' = 'full'): HostScreen {
    let end = () => {}
    const closed = new Promise<void>(done => {
      end = done
    })
    const close = () => {
      screen.remove()
      this.frame.inert = this.#over.querySelector('.screen') !== null
      // As a web view that is in front again.
      if (!this.frame.inert) this.frame.focus()
      backKey?.destroy()
      end()
    }
    const screen = element(
      'section',
      { className: `screen ${look}`, ariaLabel: title, role: 'dialog', tabIndex: -1 },
      element(
        'header',
        {},
        element('button', {
          type: 'button',
          className: 'close',
          ariaLabel: '关闭',
          textContent: '×',
          onclick: close,
        }),
        element('h1', { textContent: title }),
      ),
      content,
    )
    this.#over.append(screen)
    // Only what is in front hears the keyboard: Escape, or the back key of a phone, closes it.
    this.frame.inert = true
    screen.focus()
    const backKey = 'CloseWatcher' in window ? new CloseWatcher() : null
    backKey?.addEventListener('close', close)
    return { close, closed }
  }

  async ask({ title, text, accept, refuse, picture }: Question): Promise<boolean> {
    let accepted = false
    const answer = (value: boolean) => {
      accepted = value
      screen.close()
    }
    const content = element(
      'div',
      { className: 'question' },
      element('img', { src: picture || './assets/images/app_icon_192.png', alt: '' }),
      element('p', { textContent: text }),
      element('button', {
        type: 'button',
        className: 'accept',
        textContent: accept,
        onclick: () => answer(true),
      }),
      element('button', { type: 'button', textContent: refuse, onclick: () => answer(false) }),
    )
    const screen = this.open(title, content)
    await screen.closed
    return accepted
  }

  /** Whoever uses a page over half of the app has not left it; the focus of this window says otherwise. */
  #staysBesideHalfPages(): void {
    const keep = (event: Event) => this.#over.querySelector('.half') && event.stopImmediatePropagation()
    this.frame.contentWindow?.addEventListener('blur', keep, { capture: true })
  }

  #show(node: HTMLElement, time: number): void {
    this.#over.append(node)
    setTimeout(() => node.remove(), time)
  }

  #tick(): void {
    this.#clock.textContent = new Date().toLocaleTimeString('zh-CN', { hour: '2-digit', minute: '2-digit' })
  }

  /** A drawn phone is made smaller where the window is too low for it. */
  #fit(): void {
    this.#root.style.setProperty('--scale', String(Math.min(1, (window.innerHeight - 32) / 836)))
  }
}
