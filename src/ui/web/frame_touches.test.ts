/*
 * Measures on a fake clock how long FrameTouches lets a framed page wait, and when it refuses. A
 * popup pushed over the page and closed again starts the waiting time anew; focus, pointer or
 * earlier asking then shorten or lengthen it. Window and document are stubs that carry just what
 * the class reads.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import type { PageContext } from '../../platform/pages/page_state'
import { bottomPopupRoute, type Route } from '../../platform/pages/route'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { FrameTouches } from './frame_touches'

let context: PageContext
let touches: FrameTouches
let frame: HTMLIFrameElement
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

/** A touch brings the focus, and the page can take it, too. */
function focus(): void {
  vi.stubGlobal('document', { activeElement: frame })
  window.dispatchEvent(new Event('blur'))
}

/** Something lies over the page for a second. */
async function cover(meanwhile = () => {}): Promise<void> {
  const popup = context.navigator.push(bottomPopupRoute({ build: () => null })) as Route
  await pass(500)
  meanwhile()
  await pass(500)
  popup.close()
}

/** After how many milliseconds the page gets what it asks for. */
async function askNow(): Promise<number> {
  // A refusal becomes NaN, so it cannot be taken for a wait of 0. The 6000 that pass outlast the
  // longest wait, 5000, and also move the clock on for whatever the test does next.
  const begun = performance.now()
  const served = touches.haveAsked().then(mayHave => (mayHave ? performance.now() - begun : Number.NaN))
  await pass(6000)
  return served
}

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  frame = { hidden: false } as HTMLIFrameElement
  context = fakePage()
  touches = startState(new FrameTouches(context, { frame }))
})
// The state ends first, because it takes its listeners off the stubbed window. The lifecycle is
// shared, so a test that left it paused must not hand that on.
afterEach(() => {
  touches.end()
  appLifecycle.change('resumed')
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

// Without a sign the wait is what remains of 2000: after 400 it is 1600. A page that was pushy
// under the popup gets 5000 instead, so 4600 remain, and its later focus no longer counts as a
// sign.
it.each([
  ['the focus comes', () => {}, 350, focus, 0],
  ['the pointer comes', () => {}, 550, () => touches.onPointer(), 0],
  ['nothing tells of a touch', () => {}, 400, () => {}, 1600],
  ['the focus comes before anybody can touch it', () => {}, 20, focus, 1980],
  ['the focus comes, as it did under another page', focus, 400, focus, 4600],
  ['it goes on asking, as it did under another page', () => void touches.haveAsked(), 400, () => {}, 4600],
])('serves a page from which something was closed when %s', async (_, meanwhile, after, sign, wait) => {
  await cover(meanwhile)
  await pass(after)
  sign()
  expect(await askNow()).toBe(wait)
})

it('serves no page that nobody can have touched', async () => {
  // Nothing has changed in front since the start, so no rest remains and just the 200 for a late
  // sign is waited.
  expect(await askNow()).toBe(200)
  appLifecycle.change('paused')
  expect(await askNow()).toBeNaN()
  appLifecycle.change('resumed')
  window.dispatchEvent(new Event('focus'))
  expect(await askNow()).toBe(5000)
  // The focus does give a sign here, but a browser that reports no active touch overrules it.
  vi.stubGlobal('navigator', { userActivation: { isActive: false } })
  focus()
  expect(await askNow()).toBeNaN()
})
