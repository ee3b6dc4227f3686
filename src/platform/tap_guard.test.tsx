// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { pageRoute, type Route } from './route'
import { useTapGuard } from './tap_guard'

function Pages(props: { inFront: Route; onClick: () => void; control?: string; same?: string }) {
  return (
    <div {...useTapGuard(props.inFront)}>
      <button key={props.control} type="button" data-same-press={props.same} onClick={props.onClick} />
    </div>
  )
}

/** A page has come at 1000 ms. Whether a press of its button counts; `down` is missing for a key. */
async function counts({ down, click }: { down?: number; click: number }): Promise<boolean> {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => draw())
  const now = vi.spyOn(performance, 'now').mockReturnValue(0)
  const onClick = vi.fn()
  const ground = document.body.appendChild(document.createElement('div'))
  const root = createRoot(ground)
  const show = () =>
    act(async () => root.render(<Pages inFront={pageRoute({ build: () => null })} onClick={onClick} />))
  await show()
  now.mockReturnValue(1000)
  await show()
  const send = (type: string, at: number) => {
    const event = new MouseEvent(type, { bubbles: true, detail: down === undefined ? 0 : 1 })
    Object.defineProperty(event, 'timeStamp', { value: at })
    ground.querySelector('button')?.dispatchEvent(event)
  }
  if (down !== undefined) send('pointerdown', down)
  send('click', click)
  await act(async () => root.unmount())
  return onClick.mock.calls.length > 0
}

it.each([
  ['the second tap of a double tap does not', { down: 1200, click: 1250 }, false],
  ['nor does one whose finger stays down', { down: 1250, click: 1900 }, false],
  ['nor one from before the page', { down: 990, click: 1400 }, false],
  ['a later tap does', { down: 1310, click: 1350 }, true],
  ['and so does a key at any time', { click: 1050 }, true],
])('presses what has just come: %s', async (_, press, expected) => {
  expect(await counts(press)).toBe(expected)
})

/** Two presses; the control under the finger is another one at the second. */
async function countsAfterChange({
  pause = 0,
  way = 0,
  changes = true,
  same = undefined as string | undefined,
}): Promise<boolean> {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => draw())
  vi.spyOn(performance, 'now').mockReturnValue(0)
  const onClick = vi.fn()
  const ground = document.body.appendChild(document.createElement('div'))
  const root = createRoot(ground)
  const inFront = pageRoute({ build: () => null })
  const show = (key: string) =>
    act(async () => root.render(<Pages inFront={inFront} onClick={onClick} control={key} same={same} />))
  const press = (at: number, clientX: number) => {
    for (const type of ['pointerdown', 'click']) {
      const event = new MouseEvent(type, { bubbles: true, detail: 1, clientX })
      Object.defineProperty(event, 'timeStamp', { value: at })
      ground.querySelector('button')?.dispatchEvent(event)
    }
  }
  await show('before')
  press(1000, 90)
  if (changes) await show('after')
  press(1000 + pause, 90 + way)
  await act(async () => root.unmount())
  return onClick.mock.calls.length === 2
}

it.each([
  ['the second tap of a double tap does not', { pause: 200 }, false],
  ['a later one does', { pause: 450 }, true],
  ['and so does one in another place', { pause: 200, way: 40 }, true],
  ['or on what was there before', { pause: 100, changes: false }, true],
  ['or on one that does the same', { pause: 100, same: 'send' }, true],
])('presses a control that has come under the finger: %s', async (_, press, expected) => {
  expect(await countsAfterChange(press)).toBe(expected)
})
