// @vitest-environment jsdom
import { act, Component, type ReactNode, Suspense } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { lazyView } from './lazy_view'

class Retry extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }
  static getDerivedStateFromError = () => ({ failed: true })
  override render() {
    return this.state.failed ? 'failed' : this.props.children
  }
}

it('loads again after a failure', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const load = vi.fn(async () => () => 'view')
  load.mockRejectedValueOnce(new Error('offline'))
  const View = lazyView(load)
  const ground = document.createElement('div')
  const root = createRoot(ground, { onCaughtError: () => {} })
  const draw = (key: string) =>
    act(async () =>
      root.render(
        <Retry key={key}>
          <Suspense>
            <View />
          </Suspense>
        </Retry>,
      ),
    )
  await draw('first')
  expect(ground.textContent).toBe('failed')
  vi.advanceTimersByTime(500)
  await draw('second')
  expect(ground.textContent).toBe('view')
  expect(load).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
