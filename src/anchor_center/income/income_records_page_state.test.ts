/*
 * Checks that choosing a month loads both income lists anew, even when the chosen month is the one
 * already shown. The date picker is mocked, and the faked service sends back the month it was
 * asked for, so what the lists hold tells which request filled them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { pickDate } from '../../ui/pickers/date_picker'
import { IncomeRecordsPageState } from './income_records_page_state'

vi.mock('../../ui/pickers/date_picker', () => ({ pickDate: vi.fn() }))

beforeEach(() => resetApp())

it('shows the month that was chosen on both tabs, also the same one again', async () => {
  const answer = (rows: string) => (params: { query_time: string }) => ({
    dm_error: 0,
    data: { [rows]: [{ date: params.query_time }], month_live_duration: params.query_time },
  })
  const host = fakeHost(
    fakeServices({
      ANCHOR_MONTH_INCOME_USER: answer('users_contribution_list'),
      ANCHOR_MONTH_INCOME_LIVE: answer('live_list'),
    }),
  )
  const state = startState(new IncomeRecordsPageState(fakePage()))
  const shown = () => [state.contributors, state.days].map(list => list.answers[0]?.data?.month_live_duration)
  // Months count from 0, so this is February and is asked for as `2026-02`.
  vi.mocked(pickDate).mockResolvedValue(new Date(2026, 1, 3))
  for (let times = 1; times <= 2; times++) {
    await state.chooseMonth()
    await vi.waitFor(() => expect(shown()).toEqual(['2026-02', '2026-02']))
  }
  expect(state.days.rows).toMatchObject([{ date: '2026-02' }])
  // One request from the start and one for each of the two choices.
  expect(host.paramsOf('ANCHOR_MONTH_INCOME_LIVE')).toHaveLength(3)
})
