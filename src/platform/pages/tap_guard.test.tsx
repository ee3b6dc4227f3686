// @vitest-environment jsdom
import { act } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dialogRoute, pageRoute, type Route } from './route'
import { useTapGuard } from './tap_guard'

interface Tap {
  /** When the finger comes down, and when it leaves. */
  at: number
  until?: number
  /** What is under it by then, or beside it. */
  on?: string
  beside?: string
  /** Since when; else since the tap before. */
  since?: number
  x?: number
  /** A page comes while the finger is down, with this in its place. */
  brings?: string
  /** How far it slips. */
  way?: number
  /** A key presses instead. */
  byKey?: boolean
}

const onClick = vi.fn()
let [root, ground]: [Root | null, HTMLElement | null] = [null, null]
let now = 0
const frames: (() => void)[] = []

/** What has just changed is drawn, and one frame later that is known. */
function draw(): void {
  for (let frame = 0; frame < 2; frame++) for (const each of frames.splice(0)) each()
}

function Pages({ inFront, controls }: { inFront: Route; controls: string[] }) {
  return (
    <div {...useTapGuard(inFront)}>
      {controls.map(name => (
        <button
          key={name}
          type="button"
          data-acts={name.startsWith('send') || undefined}
          onClick={() => onClick(name)}
        >
          {name}
        </button>
      ))}
    </div>
  )
}

let page = pageRoute({ build: () => null })

const show = (...controls: string[]) =>
  act(async () => root?.render(<Pages inFront={page} controls={controls} />))

const buttonOf = (name: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent === name) ?? null

async function openPage(
  at: number,
  phase: Route['phase'] = 'entering',
  comesByItself = false,
  route: typeof pageRoute = pageRoute,
): Promise<void> {
  now = at
  page = route({ build: () => null, comesByItself })
  page.phase = phase
  await show('old')
  draw()
}

/** Whether it presses something. */
async function tap({
  at,
  until = at + 40,
  on = 'old',
  beside,
  since = now,
  x = 90,
  brings,
  way = 0,
  byKey,
}: Tap): Promise<boolean> {
  await show(on, ...(beside ? [beside] : []))
  document.elementFromPoint = left => buttonOf(beside && left < 90 ? beside : on)
  now = since
  draw()
  const send = (type: string, timeStamp: number, clientX: number, target = on) => {
    const event = new MouseEvent(type, { bubbles: true, detail: byKey ? 0 : 1, clientX })
    Object.defineProperty(event, 'timeStamp', { value: timeStamp })
    buttonOf(target)?.dispatchEvent(event)
  }
  now = at
  onClick.mockClear()
  if (!byKey) send('pointerdown', at, x)
  if (brings) {
    await openPage(at + 20)
    await show(brings)
  }
  if (!byKey) send('pointerup', until, x + way, brings)
  if (way === 0) send('click', until, x, brings)
  return onClick.mock.calls.length > 0
}

async function tapAll(taps: Tap[]): Promise<boolean[]> {
  const counted: boolean[] = []
  for (const one of taps) counted.push(await tap(one))
  return counted
}

beforeEach(async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('requestAnimationFrame', (frame: () => void) => frames.push(frame))
  vi.spyOn(performance, 'now').mockImplementation(() => now)
  ground = document.body.appendChild(document.createElement('div'))
  root = createRoot(ground)
  document.elementFromPoint = () => null
  now = 0
  await show('old')
})

afterEach(async () => {
  await act(async () => root?.unmount())
  ground?.remove()
})

it.each<[string, Tap[], Tap, boolean]>([
  ['at once where a tap elsewhere has asked for it', [{ at: 4900, x: 300 }], { at: 5050 }, true],
  ['not at once where it came by itself', [], { at: 5250 }, false],
  ['nor by a finger that stays down', [], { at: 5250, until: 5900 }, false],
  ['but a moment later', [], { at: 5310 }, true],
  ['and by a key at any time', [], { at: 5050, byKey: true }, true],
  ['not at once in the place of the tap that asked', [{ at: 4600 }], { at: 5250 }, false],
  ['but there, too, a moment later', [{ at: 4600 }], { at: 5310 }, true],
])('presses what a page has brought: %s', async (_, before, press, expected) => {
  await tapAll(before)
  await openPage(5000)
  expect(await tap({ ...press, on: 'new' })).toBe(expected)
})

it('does not press what has come for a finger that nobody has seen, until it rests', async () => {
  await openPage(5000)
  const busy = [5100, 5225, 5350, 5475].map(at => ({ at }))
  expect(await tapAll([...busy, { at: 5800 }])).toEqual([...busy.map(() => false), true])
})

/** So long after the first tap. */
const row = (on: string, ...times: number[]): Tap[] => times.map(time => ({ at: 5000 + time, on }))

it.each<[string, string, Tap[], boolean[]]>([
  ['quick taps do not', 'old', row('new', 125, 250, 375, 500), Array(4).fill(false)],
  ['one after a short rest does', 'old', row('new', 180, 500), [false, true]],
  [
    'nobody goes on for ever',
    'old',
    row('new', ...[1, 2, 3, 4, 5, 6, 7, 8].map(n => n * 280)),
    [...Array(7).fill(false), true],
  ],
  ['after sending only once it has rested', 'send', row('new', 600, 1200, 2250), [false, false, true]],
  ['but what sends, too, goes on', 'send', row('send more', 125, 250), [true, true]],
  ['in another place it counts', 'old', [{ at: 5200, on: 'new', x: 130 }], [true]],
  [
    'so does a neighbour of what is still there',
    'old',
    [{ at: 5200, on: 'new', beside: 'old', x: 100 }],
    [true],
  ],
  ['and what was there before', 'old', row('old', 125, 250), [true, true]],
])('presses what has come under a finger that goes on: %s', async (_, on, taps, expected) => {
  await tap({ at: 5000, on, x: 88 })
  expect(await tapAll(taps)).toEqual(expected)
})

it.each([
  ['answers a dialog', dialogRoute, true],
  ['presses nothing yet on a page', pageRoute, false],
])('%s that has come after sending', async (_, route, expected) => {
  await tap({ at: 5000, on: 'send' })
  await openPage(5100, 'entering', false, route)
  expect(await tap({ at: 5500, on: 'new' })).toBe(expected)
})

it('sends nothing more with a finger that goes on, however often, when a page has come after sending', async () => {
  await tap({ at: 5000, on: 'send' })
  await openPage(5050)
  expect(await tapAll(row('send more', 200, 350, 500))).toEqual([false, false, false])
})

it('sends nothing with a finger that has only just asked for the page', async () => {
  await tap({ at: 5000 })
  await openPage(5100)
  expect(await tapAll(row('send', 500, 900, 1300))).toEqual([false, false, true])
})

it('waits as long where something comes by itself while somebody sends', async () => {
  await tap({ at: 5000, on: 'send' })
  await openPage(5200, 'entering', true)
  expect(await tapAll(row('new', 400, 800, 1150, 2200))).toEqual([false, false, false, true])
})

it('presses nothing that has come since the finger went down', async () => {
  expect(await tap({ at: 5000, brings: 'new' })).toBe(false)
})

it('presses what lies under the finger after a swipe', async () => {
  expect(await tapAll([{ at: 9000, way: 60 }, ...row('new', 4100)])).toEqual([false, true])
})

it.each([
  ['comes', 'entering', 4700, 300],
  ['goes, also where the last tap was', 'shown', 3500, 90],
] as const)('does not press what nobody has asked for: a page that %s', async (_, phase, at, x) => {
  await tap({ at, x })
  await openPage(5000, phase, phase === 'entering')
  expect(await tap({ at: 5050, on: 'new' })).toBe(false)
})

it('sends with the next tap where the first came too soon, as right after a keyboard has gone', async () => {
  await openPage(5000, 'shown')
  expect(await tapAll(row('send', 50, 400))).toEqual([false, true])
})
