import { readFile } from 'node:fs/promises'
import {
  type Browser,
  type BrowserContext,
  type CDPSession,
  chromium,
  type FrameLocator,
  type Locator,
  type Page,
  selectors,
} from 'playwright-core'
import { afterAll, beforeAll, expect, inject, onTestFinished } from 'vitest'
import { findChromium } from '../../scripts/install.mjs'
import { describeScreen } from './describe_screen'
import { Finger, type Place } from './finger'
import { inTime } from './in_time'

/** `SLOWDOWN=4` gives the phone a processor that is four times slower. */
const SLOWDOWN = Number(process.env.SLOWDOWN ?? 1)
/**
 * When journeys begin, on the phone's clock: an evening in the middle of a month, whatever the calendar says, so that
 * days and months have their past. `TODAY=2028-02-29T23:59` tries another one.
 */
const TODAY = process.env.TODAY ?? '2026-12-20T20:00'

const CLOCK = /\d\d:\d\d:\d\d/g
/** One of several that take turns. */
const BANNER = /\(活动 \d\) \{[\w-]+\}/g

type Box = NonNullable<Awaited<ReturnType<Locator['boundingBox']>>>

const middleOf = ({ x, y, width, height }: Box): Place => [x + width / 2, y + height / 2]

/**
 * In the page: waits until it has rested for a moment, with nothing over it and nothing busy, and tells whether it has.
 * Playwright's own trial taps may end as real ones on a busy machine. What lies over a frame of another site isn't seen.
 */
async function rests(node: Element): Promise<boolean> {
  const isBusy = () =>
    [...document.querySelectorAll('button[aria-busy=true]')].some(
      button => !button.closest('[inert]') && button.getClientRects().length > 0,
    )
  /** Where it is in its window; null when no finger would touch it now. */
  const look = () => {
    if (node.matches(':disabled') || isBusy()) return null
    const box = node.getBoundingClientRect()
    let [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
    const place = [x, y] as const
    for (let touched: Element | null = node.closest('button, label') ?? node; touched; ) {
      const page: Document = touched.ownerDocument
      if (!touched.contains(page.elementFromPoint(x, y))) return null
      touched = page.defaultView?.frameElement ?? null
      const frame = touched?.getBoundingClientRect()
      x += frame?.x ?? 0
      y += frame?.y ?? 0
    }
    return place
  }
  ;(node as Element & { scrollIntoViewIfNeeded(): void }).scrollIntoViewIfNeeded()
  const first = look()
  for (const end = performance.now() + 450; performance.now() < end; ) {
    await new Promise(resolve => setTimeout(resolve, 50))
    const now = look()
    // A button may throb.
    if (!first || !now || Math.hypot(now[0] - first[0], now[1] - first[1]) > 2) return false
  }
  return true
}

/** Sets the clock of each page so many milliseconds ahead; it goes on from there. */
function setClockAhead(ahead: number) {
  const SystemDate = Date
  globalThis.Date = new Proxy(SystemDate, {
    construct: (_, given) =>
      new SystemDate(...((given.length ? given : [SystemDate.now() + ahead]) as [number])),
    get: (_, name) => (name === 'now' ? () => SystemDate.now() + ahead : Reflect.get(SystemDate, name)),
  })
}

let browser: Browser

/** Reaches where Playwright looks at elements, and gives it there what browsers have only since Chromium 105. */
function teachOlderBrowser() {
  const elements = Element.prototype as { checkVisibility?: (this: Element) => boolean }
  elements.checkVisibility ??= function () {
    return this.getClientRects().length > 0
  }
  return { query: () => null, queryAll: () => [] }
}

beforeAll(async () => {
  await selectors.register('older', teachOlderBrowser)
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

  readonly #finger: Finger

  private constructor(
    readonly page: Page,
    readonly context: BrowserContext,
    session: CDPSession,
  ) {
    this.#finger = new Finger(session)
  }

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
    await context.addInitScript(setClockAhead, Date.parse(TODAY) - Date.now())
    const page = await context.newPage()
    const session = await context.newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
    const phone = new Phone(page, context, session)
    phone.page.on('pageerror', error => phone.errors.push(String(error)))
    phone.page.on('response', answer => {
      if (answer.status() === 404) phone.errors.push(`Missing: ${answer.url()}`)
    })
    phone.page.on('console', line => {
      if (/violates the following Content Security Policy/.test(line.text())) phone.errors.push(line.text())
    })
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
  async see(text: string | RegExp): Promise<void> {
    await this.inFront(this.app.getByText(text)).waitFor()
  }

  /** Tells what is on the screen. */
  #look(): Promise<string> {
    return this.app.locator('body').evaluate(describeScreen)
  }

  /** Waits until this can be read in one piece, whatever it is made of: texts and {pictures}, in their order. */
  async reads(text: string | RegExp): Promise<void> {
    await expect.poll(async () => (await this.#look()).replaceAll('\n', ' ')).toMatch(text)
  }

  /**
   * Waits until the screen says and shows what `screens/` has under this name. Where it has nothing, that is written. What
   * changes by itself is left out.
   */
  async looksLike(name: string, ...changing: RegExp[]): Promise<void> {
    const expected = await readFile(`journeys/screens/${name}.txt`, 'utf8').catch(() => '')
    const look = async () => {
      const moving = [...changing, CLOCK, BANNER]
      return moving.reduce((screen, part) => screen.replaceAll(part, '…'), await this.#look())
    }
    let seen = await look()
    // Another day has other dates.
    const isComparable = expected && !process.env.TODAY
    for (const end = Date.now() + (isComparable ? 30_000 : 3000); seen !== expected && Date.now() < end; ) {
      await this.page.waitForTimeout(100)
      seen = await look()
    }
    if (!process.env.TODAY) await expect(seen).toMatchFileSnapshot(`screens/${name}.txt`)
  }

  /** Waits until a text has gone from the screen, or finds that it is not there. */
  async unseen(text: string): Promise<void> {
    await this.inFront(this.app.getByText(text)).waitFor({ state: 'detached' })
  }

  /** Closes the app and changes what it has stored on the phone; it would go on writing there. */
  async storage(key: string, value: string): Promise<void> {
    await this.page.goto(`${inject('address')}assets/images/app_icon_192.png`)
    const write = ([name, text]: readonly [string, string]) =>
      localStorage.setItem(name, JSON.stringify({ value: text, at: Date.now() }))
    await this.page.evaluate(write, [key, value] as const)
  }

  /** Taps a button by its name, or else whatever shows the text. */
  async tap(what: string | Locator): Promise<void> {
    await this.#finger.press(middleOf(await this.placeOf(what)))
  }

  /** Taps twice, as those do who know it from elsewhere, with so many milliseconds between. */
  async doubleTap(what: string | Locator, gap = 180): Promise<void> {
    await this.tapOn(what, { times: 2, gap })
  }

  /** Goes on tapping in one place, whatever comes there. */
  async tapOn(what: string | Locator, series: { times: number; gap: number }): Promise<void> {
    await this.#finger.press(middleOf(await this.placeOf(what)), 40, series)
  }

  /** Keeps a finger on it. */
  async hold(what: string | Locator, milliseconds: number): Promise<void> {
    await this.#finger.press(middleOf(await this.placeOf(what)), milliseconds)
  }

  /** Taps where nothing has a name, or without a look; a finger may stay for so many milliseconds. */
  async tapAt(x: number, y: number, milliseconds?: number): Promise<void> {
    await this.#finger.press([x, y], milliseconds)
  }

  /** Taps beside the sheet in front, which closes it. */
  async tapBeside(): Promise<void> {
    const { y, height } = await this.placeOf(this.inFront(this.app.getByRole('dialog')))
    const screen = this.page.viewportSize() ?? { width: 0, height: 0 }
    const below = screen.height - y - height
    await this.tapAt(screen.width / 2, y > below ? y / 2 : screen.height - below / 2)
  }

  /** Taps a button of the host's own screens: its payments, its gallery, its questions. */
  async tapHost(name: string): Promise<void> {
    await this.tap(this.page.getByRole('button', { name, exact: true }))
  }

  /**
   * Waits until a person would touch it, and tells where it is. Nobody touches what has only just come, nor what is about
   * to be covered, and the app takes no such tap for meant. Each look finds it anew, as a page, a guide or its like may
   * have taken its place.
   */
  async placeOf(what: string | Locator): Promise<Box> {
    for (const end = Date.now() + 30_000; ; ) {
      try {
        const target = typeof what === 'string' ? await this.#named(what) : what
        const isReady = await target.evaluate(rests, null, { timeout: 10_000 })
        const box = await target.boundingBox({ timeout: 10_000 })
        if (isReady && box) return box
        throw new Error(`${target} moves, is busy, disabled or covered`)
      } catch (error) {
        if (Date.now() > end) throw error
      }
    }
  }

  /** A button with this name, or else what shows the text. */
  async #named(name: string): Promise<Locator> {
    const button = this.inFront(this.app.getByRole('button', { name, exact: true }))
    const text = this.inFront(this.app.getByText(name, { exact: true }))
    await button.or(text).first().waitFor({ timeout: 10_000 })
    return (await button.count()) > 0 ? button : text
  }

  /** Writes into the field in front that has this label or hint. */
  async write(label: string | RegExp, text: string): Promise<void> {
    const exact = { exact: true }
    const field = this.inFront(this.app.getByLabel(label, exact).or(this.app.getByPlaceholder(label, exact)))
    await this.placeOf(field)
    await field.fill(text)
  }

  /** Waits for a tab of the home page, which other buttons may be named like. */
  async seeTab(name: string): Promise<void> {
    await this.app.getByRole('tab', { name }).first().waitFor()
  }

  async openTab(name: string): Promise<void> {
    await this.seeTab(name)
    await this.tap(this.app.getByRole('tab', { name }))
  }

  /** Tells the stand-in host to do something; see its README. */
  async host(method: string, ...args: unknown[]): Promise<unknown> {
    const answer = this.page.evaluate(
      ([name, values]) => {
        const { standInHost } = window as unknown as {
          standInHost: Record<string, (...args: unknown[]) => unknown>
        }
        return standInHost[name]?.(...values)
      },
      [method, args] as const,
    )
    return inTime(answer, `the host's ${method}`)
  }

  /** Flicks over the screen: begins slowly, as every finger, and leaves fast. */
  async swipe(from: Place, to: Place): Promise<void> {
    await this.#stillness()
    await this.#finger.flick(from, to)
  }

  /** Moves a calm finger, some pixels at a time, and lets it rest before it leaves. */
  async drag(from: Place, to: Place): Promise<void> {
    await this.#stillness()
    await this.#finger.drag(from, to)
  }

  /** Nobody swipes a page that still slides in, and it would not follow. */
  async #stillness(): Promise<void> {
    await this.page.waitForTimeout(400)
    const sliding = () =>
      this.app
        .locator('[data-from]:not([inert] *)')
        .evaluateAll(pages => pages.some(page => page.getAnimations().length > 0))
    const rest = async () => {
      while (await sliding()) await this.page.waitForTimeout(50)
    }
    await inTime(rest(), 'a page that slides to come to rest')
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
