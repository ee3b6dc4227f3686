// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { pageRoute, type Route } from './route'
import { useTapGuard } from './tap_guard'

function Pages({ inFront, onClick }: { inFront: Route; onClick: () => void }) {
  return (
    <div {...useTapGuard(inFront)}>
      <button type="button" onClick={onClick} />
    </div>
  )
}

/** A page has come at 1000 ms. Whether a press of its button counts; `down` is missing for a key. */
async function counts({ down, click }: { down?: number; click: number }): Promise<boolean> {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('requestAnimationFrame', () => 0)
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
