import { type Browser, type BrowserContext, chromium, type FrameLocator, type Page } from 'playwright-core'
import { afterAll, beforeAll, inject, onTestFailed } from 'vitest'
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
    onTestFailed(async ({ task }) => {
      const file = `journeys/shots/${task.name.replaceAll(/[^\p{L}\d]+/gu, '_')}.png`
      await phone.page.screenshot({ path: file }).catch(() => {})
    })
    return phone
  }

  /** Waits until a text can be read on the screen. */
  async see(text: string | RegExp, timeout = 8000): Promise<void> {
    await this.app.getByText(text).filter({ visible: true }).first().waitFor({ timeout })
  }

  async tap(name: string | RegExp): Promise<void> {
    await this.app
      .getByRole('button', { name })
      .or(this.app.getByText(name))
      .filter({ visible: true })
      .first()
      .tap()
  }

  async write(label: string | RegExp, text: string): Promise<void> {
    await this.app.getByLabel(label).or(this.app.getByPlaceholder(label)).first().fill(text)
  }

  /** Closes the browser's window and opens the app again, as the next day. */
  async reopen(settings = ''): Promise<void> {
    await this.page.goto('about:blank')
    await this.page.goto(inject('address') + settings)
  }
}
