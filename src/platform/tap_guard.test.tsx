// @vitest-environment jsdom
import { act } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pageRoute, type Route } from './route'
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
  /** What it brings while it is held. */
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
          data-same-press={/^same/.exec(name)?.[0]}
          data-grave-press={/^grave/.exec(name)?.[0]}
          onClick={() => onClick(name)}
        >
          {name}
        </button>
      ))}
    </div>
  )
}

const newPage = () => pageRoute({ build: () => null })
let page = newPage()

const show = (...controls: string[]) =>
  act(async () => root?.render(<Pages inFront={page} controls={controls} />))

const buttonOf = (name: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent === name) ?? null

async function openPage(at: number, phase: Route['phase'] = 'entering'): Promise<void> {
  now = at
  page = newPage()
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
  way = 0,
  brings,
  byKey,
}: Tap): Promise<boolean> {
  await show(on, ...(beside ? [beside] : []))
  document.elementFromPoint = left => buttonOf(beside && left < 90 ? beside : on)
  now = since
  draw()
  const send = (type: string, timeStamp: number, clientX: number) => {
    const event = new MouseEvent(type, { bubbles: true, detail: byKey ? 0 : 1, clientX })
    Object.defineProperty(event, 'timeStamp', { value: timeStamp })
    buttonOf(on)?.dispatchEvent(event)
  }
  now = at
  onClick.mockClear()
  if (!byKey) send('pointerdown', at, x)
  if (brings) {
    now = at + 500
    await show(on, brings)
    document.elementFromPoint = () => buttonOf(brings)
    draw()
  }
  if (!byKey) send('pointerup', until, x + way)
  if (way === 0) send('click', until, x)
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

const far = { at: 4900, x: 300 }

it.each<[string, Tap, boolean]>([
  ['a tap at once does not', { at: 5200 }, false],
  ['nor one whose finger stays down', { at: 5250, until: 5900 }, false],
  ['nor one from before it', { at: 4990, until: 5400 }, false],
  ['a later one does', { at: 5310 }, true],
  ['and so does a key at any time', { at: 5050, byKey: true }, true],
])('presses what a page has brought: %s', async (_, press, expected) => {
  await tap(far)
  await openPage(5000)
  expect(await tap(press)).toBe(expected)
})

it('does not press what has come for a finger that nobody has seen, until it rests', async () => {
  await openPage(5000)
  const busy = [5100, 5225, 5350, 5475, 6000].map(at => ({ at }))
  expect(await tapAll([...busy, { at: 7000 }])).toEqual([...busy.map(() => false), true])
})

/** So long after the first tap. */
const row = (on: string, ...times: number[]): Tap[] => times.map(time => ({ at: 5000 + time, on }))

it.each<[string, Tap[], boolean[]]>([
  [
    'quick taps do not, nor calm ones after them',
    row('new', 125, 250, 375, 500, 1000, 1900),
    Array(6).fill(false),
  ],
  ['one after a double tap does', row('new', 180, 650), [false, true]],
  ['a calm one does', row('new', 500), [true]],
  ['but not what has only just come', [{ at: 5700, on: 'new', since: 5500 }], [false]],
  [
    'who takes one away after the other',
    [...row('second', 600), ...row('third', 1200), ...row('fourth', 1800)],
    [true, true, true],
  ],
  ['what acts at once must have been read', row('grave', 700, 1400), [false, true]],
  ['also when it has come late', [{ at: 6600, on: 'grave', since: 6100 }], [false]],
  [
    'unless a held finger has seen it come',
    [
      { at: 5500, until: 6100, brings: 'grave' },
      { at: 6600, on: 'grave' },
    ],
    [true, true],
  ],
  [
    'but not by a finger that has asked for it elsewhere',
    [
      { at: 5500, on: 'new', x: 130 },
      { at: 6100, on: 'grave', since: 5700 },
    ],
    [true, true],
  ],
  ['in another place it counts', [{ at: 5200, on: 'new', x: 130 }], [true]],
  ['so does a neighbour of what is still there', [{ at: 5200, on: 'new', beside: 'old', x: 100 }], [true]],
  ['and what was there before', row('old', 125, 250), [true, true]],
])('presses what has come under a finger that goes on: %s', async (_, taps, expected) => {
  await tap({ at: 5000, x: 88 })
  expect(await tapAll(taps)).toEqual(expected)
})

it.each<[string, string, Route['phase'], boolean]>([
  ['answers a dialog that has come', 'same one', 'entering', true],
  ['presses what a page has uncovered', 'old', 'shown', true],
  ['but not after what people press again and again', 'same one', 'shown', false],
])('a second tap in one place, at a calm pace, %s', async (_, on, phase, expected) => {
  await tap({ at: 5000, on })
  await openPage(5100, phase)
  expect(await tap({ at: 5900, on: 'new' })).toBe(expected)
})

it('presses what does the same: at once on one page, at a calm pace on the next', async () => {
  expect(await tapAll([...row('same one', 0), ...row('same other', 125)])).toEqual([true, true])
  await openPage(5130)
  const taps = row('same third', 250, 375, 500, 625, 1030)
  expect(await tapAll(taps)).toEqual([false, false, false, false, true])
})

it('presses what lies under the finger after a swipe', async () => {
  expect(await tapAll([{ at: 9000, way: 60 }, ...row('new', 4400)])).toEqual([false, true])
})
