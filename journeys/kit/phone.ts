import {
  type Browser,
  type BrowserContext,
  chromium,
  type FrameLocator,
  type Locator,
  type Page,
} from 'playwright-core'
import { afterAll, beforeAll, inject, onTestFinished } from 'vitest'
import { findChromium } from '../../scripts/install.mjs'

let browser: Browser

beforeAll(async () => {
  const executablePath = findChromium()
  if (!executablePath) throw new Error('No Chromium found')
  browser = await chromium.launch({
    executablePath,
    args: [
      '--disable-gpu',
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
    ],
  })
})

afterAll(() => browser?.close())

export interface PhoneOptions {
  width?: number
  height?: number
}

/** A phone in a person's hand: the stand-in host fills the window, the client runs in it. */
export class Phone {
  readonly errors: string[] = []

  private constructor(
    readonly page: Page,
    readonly context: BrowserContext,
  ) {}

  /** The client's own page, in the host's frame. */
  get app(): FrameLocator {
    return this.page.frameLocator('iframe')
  }

  /** Opens the app; `settings` are the address settings of the stand-in host, as `?platform=ios`. */
  static async open(settings = '', { width = 375, height = 812 }: PhoneOptions = {}): Promise<Phone> {
    const context = await browser.newContext({
      viewport: { width, height },
      deviceScaleFactor: 2,
      hasTouch: true,
      locale: 'zh-CN',
    })
    const phone = new Phone(await context.newPage(), context)
    phone.page.on('pageerror', error => phone.errors.push(String(error)))
    await phone.page.goto(inject('address') + settings)
    onTestFinished(async ({ task }) => {
      const file = `journeys/shots/${task.name.replaceAll(/[^\p{L}\d]+/gu, '_')}.png`
      if (task.result?.state === 'fail') await phone.page.screenshot({ path: file }).catch(() => {})
      // A room that is still open goes on moving, and slows down the next test.
      await context.close()
    })
    return phone
  }

  /** Of what is found, the first that is in front. A page that another one still slides over does not. */
  inFront(found: Locator): Locator {
    return found.filter({ visible: true }).and(this.app.locator(':not([inert] *)')).first()
  }

  /** Waits until a text can be read on the screen. */
  async see(text: string | RegExp, timeout = 15_000): Promise<void> {
    await this.inFront(this.app.getByText(text)).waitFor({ timeout })
  }

  /** Waits until a text has gone from the screen, or finds that it is not there. */
  async unseen(text: string): Promise<void> {
    await this.inFront(this.app.getByText(text)).waitFor({ state: 'detached' })
  }

  /** Changes what the app has stored on the phone. */
  async storage(key: string, value: string): Promise<void> {
    await this.page.evaluate(([name, text]) => localStorage.setItem(name, text), [key, value] as const)
  }

  /** Taps a button by its name, or else whatever shows the text. */
  async tap(what: string | Locator): Promise<void> {
    await this.#press(await this.#find(what), [0])
  }

  /** Taps twice, as those do who know it from elsewhere, with so many milliseconds between. */
  async doubleTap(what: string | Locator, gap = 180): Promise<void> {
    await this.#press(await this.#find(what), [0, gap])
  }

  /** Keeps a finger on it. */
  async hold(what: string | Locator, milliseconds: number): Promise<void> {
    await this.#press(await this.#find(what), [0], milliseconds)
  }

  async #find(what: string | Locator): Promise<[number, number]> {
    let target = what as Locator
    if (typeof what === 'string') {
      const button = this.inFront(this.app.getByRole('button', { name: what, exact: true }))
      const text = this.inFront(this.app.getByText(what, { exact: true }))
      await button.or(text).first().waitFor()
      target = (await button.count()) > 0 ? button : text
    }
    await this.#ready(target)
    const box = await target.boundingBox()
    if (!box) throw new Error(`${what} has gone`)
    return [box.x + box.width / 2, box.y + box.height / 2]
  }

  /**
   * Waits until a person would touch it: it is still, nothing lies over it and no button in front is busy. That must hold
   * for a moment: nobody touches what has only just come, nor what is about to be covered, and the app takes no such tap
   * for meant. Each look begins anew, as a page, a guide or its like may have taken its place.
   */
  async #ready(target: Locator): Promise<void> {
    const busy = this.app.locator('button[aria-busy=true]:not([inert] *)').filter({ visible: true })
    const look = async () => {
      await target.tap({ trial: true, timeout: 3000 })
      if ((await busy.count()) > 0) throw new Error('Something in front is busy')
    }
    for (const end = Date.now() + 30_000; ; await this.page.waitForTimeout(50)) {
      try {
        await look()
        await this.page.waitForTimeout(450)
        return await look()
      } catch (error) {
        if (Date.now() > end) throw error
      }
    }
  }

  async #press(place: [number, number], pauses: number[], length = 40): Promise<void> {
    await this.#touch(async finger => {
      for (const pause of pauses) {
        await this.page.waitForTimeout(pause)
        await finger('touchStart', place)
        await this.page.waitForTimeout(length)
        await finger('touchEnd')
      }
    })
  }

  async write(label: string | RegExp, text: string): Promise<void> {
    const exact = { exact: true }
    const field = this.inFront(this.app.getByLabel(label, exact).or(this.app.getByPlaceholder(label, exact)))
    await this.#ready(field)
    await field.fill(text)
  }

  /** Waits for a tab of the home page, which other buttons may be named like. */
  async seeTab(name: string): Promise<void> {
    await this.app.getByRole('tab', { name }).first().waitFor({ timeout: 12_000 })
  }

  async openTab(name: string): Promise<void> {
    await this.seeTab(name)
    await this.tap(this.app.getByRole('tab', { name }))
  }

  /** Tells the stand-in host to do something; see its README. */
  async host(method: string, ...args: unknown[]): Promise<unknown> {
    return this.page.evaluate(
      ([name, values]) => {
        const { standInHost } = window as unknown as {
          standInHost: Record<string, (...args: unknown[]) => unknown>
        }
        return standInHost[name]?.(...values)
      },
      [method, args] as const,
    )
  }

  /** Moves a finger over the screen, as fast as a person does. A mouse would not do: a browser scrolls by touch. */
  async swipe(from: [number, number], to: [number, number], { rest = false } = {}): Promise<void> {
    const steps = 8
    // Nobody swipes a page that still slides in, and it would not follow.
    await this.page.waitForTimeout(400)
    await this.#touch(async finger => {
      await finger('touchStart', from)
      for (let step = 1; step <= steps; step++) {
        const part = step / steps
        await finger('touchMove', [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part])
        await this.page.waitForTimeout(16)
      }
      if (rest) await this.page.waitForTimeout(200)
      await finger('touchEnd')
    })
  }

  /** A finger that takes its time: browsers lose a tap that is over at once. */
  async #touch(
    move: (
      finger: (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: [number, number]) => Promise<void>,
    ) => Promise<void>,
  ): Promise<void> {
    const session = await this.context.newCDPSession(this.page)
    await move(async (type, at) => {
      const touchPoints = at ? [{ x: at[0], y: at[1] }] : []
      await session.send('Input.dispatchTouchEvent', { type, touchPoints })
    })
    await session.detach()
  }

  /** Whether something moves in the middle of the screen, such as a stream. */
  async moves(): Promise<boolean> {
    const look = () => this.page.screenshot({ clip: { x: 150, y: 300, width: 60, height: 60 } })
    const before = await look()
    await this.page.waitForTimeout(400)
    return !before.equals(await look())
  }

  /** Closes the browser's window and opens the app again, as the next day. */
  async reopen(settings = ''): Promise<void> {
    await this.page.goto('about:blank')
    await this.page.goto(inject('address') + settings)
  }
}
