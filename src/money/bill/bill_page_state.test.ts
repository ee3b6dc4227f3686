import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { pickDate } from '../../ui/pickers/date_picker'
import { BillPageState } from './bill_page_state'

vi.mock('../../ui/pickers/date_picker', () => ({ pickDate: vi.fn() }))
const picks = vi.mocked(pickDate)

beforeEach(resetApp)

it('shows what came and what went in one month, and offers two months before this one', async () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 31, 12) })
  const host = fakeHost(
    fakeServices({
      PAYMENT_GOLD_LIST: ({ query_time, bill_type }: Record<string, unknown>) => ({
        dm_error: 0,
        data: { has_more: 0, offset: 1, gold_list: [{ source_typecn: `${query_time} ${bill_type}` }] },
      }),
    }),
  )
  const state = startState(new BillPageState(fakePage()))
  const shown = async () => {
    await vi.advanceTimersByTimeAsync(0)
    return state.lists.map(({ rows }) => rows.map(({ source_typecn }) => source_typecn).join())
  }
  expect(await shown()).toEqual(['2026-01 1', '2026-01 2'])
  picks.mockResolvedValueOnce(new Date(2025, 10, 1))
  await state.chooseMonth()
  expect(picks.mock.calls[0]?.[1]).toMatchObject({ from: new Date(2025, 10, 1), to: new Date() })
  expect(await shown()).toEqual(['2025-11 1', '2025-11 2'])
  picks.mockResolvedValueOnce(undefined)
  await state.chooseMonth()
  expect(host.paramsOf('PAYMENT_GOLD_LIST')).toHaveLength(4)
  vi.useRealTimers()
})

it('says why a further page does not come, and keeps the rows', async () => {
  const page = { has_more: 1, offset: 1, gold_list: [{ source_typecn: '玫瑰' }] }
  fakeHost(
    fakeServices({
      PAYMENT_GOLD_LIST: ({ offset }: { offset: number }) =>
        offset ? { dm_error: 7, error_msg: '服务繁忙' } : { dm_error: 0, data: page },
    }),
  )
  const { lists, context } = startState(new BillPageState(fakePage()))
  const [income] = lists
  await vi.waitFor(() => expect(income?.rows).toHaveLength(1))
  expect(shownToast(context)).toBeUndefined()
  await income?.loadMore()
  expect([shownToast(context), income?.rows.length]).toEqual(['服务繁忙', 1])
})
