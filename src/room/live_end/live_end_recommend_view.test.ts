import { expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { LiveEndRecommendState } from './live_end_recommend_view'

it('offers other rooms once the network is back, and leaves them where they are later', async () => {
  vi.stubGlobal('window', new EventTarget())
  resetApp()
  const host = fakeHost()
  const page = startState(new LiveEndRecommendState(fakePage(), 7))
  const ask = async () => {
    window.dispatchEvent(new Event('online'))
    await vi.waitFor(() => expect(page.loadRecommendations.busy).toBe(false))
  }
  await vi.waitFor(() => expect(page.failed).toBe(true))
  host.answer(fakeServices({ HALL_CHANGE: { dm_error: 0, data: [{ info: { id: '2003001' } }] } }))
  await ask()
  expect([page.failed, page.recommendations.length]).toEqual([false, 1])
  await ask()
  expect(host.paramsOf('HALL_CHANGE')).toHaveLength(2)
  page.end()
  vi.unstubAllGlobals()
})
