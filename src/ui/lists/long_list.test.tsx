// @vitest-environment jsdom
import { act, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { LongList } from './long_list'
import { ScrollerContext } from './scroll_area'

// There is no layout here.
vi.mock('virtua', () => ({
  Virtualizer: (props: { data: string[]; children: (row: string, place: number) => ReactNode }) =>
    props.data.map(props.children),
}))

class Sizes {
  observe() {}
  disconnect() {}
}

it('takes no tap for a row that has only just moved under the finger', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  vi.stubGlobal('ResizeObserver', Sizes)
  const onTap = vi.fn()
  const area = { current: document.createElement('div') }
  const root = createRoot(area.current)
  const show = async (now: number, ...rows: string[]) => {
    vi.spyOn(performance, 'now').mockReturnValue(now)
    const list = (
      <ScrollerContext value={area}>
        <LongList rows={rows} rowKey={row => row}>
          {row => (
            <button type="button" onClick={() => onTap(row)}>
              {row}
            </button>
          )}
        </LongList>
      </ScrollerContext>
    )
    await act(async () => root.render(list))
  }
  const tap = (timeStamp: number, place: number) => {
    const click = new MouseEvent('click', { bubbles: true, detail: 1 })
    Object.defineProperty(click, 'timeStamp', { value: timeStamp })
    area.current.querySelectorAll('button')[place]?.dispatchEvent(click)
  }
  document.body.append(area.current)
  await show(1000, 'one', 'two', 'three')
  await show(5000, 'one', 'three')
  tap(5200, 0)
  tap(5200, 1)
  expect(onTap.mock.calls).toEqual([['one']])
  tap(5400, 1)
  expect(onTap.mock.calls).toEqual([['one'], ['three']])
})
