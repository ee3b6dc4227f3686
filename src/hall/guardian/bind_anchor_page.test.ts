import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { BindAnchorPageState } from './bind_anchor_page_state'
import { GuardianBindPanelState } from './guardian_bind_prompt'

const status = (data: object | null) => ({ dm_error: 7, error_msg: '活动未开始', data })

beforeEach(() => resetApp())

it('shows what an answer holds, whatever its code, and keeps it when the next one holds nothing', async () => {
  const host = fakeHost(fakeServices({ ACTIVITY_BIND_ANCHOR_TASK: status({ status: 3 }) }))
  const page = startState(new BindAnchorPageState(fakePage(), 2001))
  await vi.waitUntil(() => page.info)
  expect(page.info).toMatchObject({ status: 3, task_list: [], reward: null })
  host.answer(fakeServices({ ACTIVITY_BIND_ANCHOR_TASK: status(null) }))
  await page.reload()
  expect(page.info?.status).toBe(3)
})

it('receives a reward once, and only one that is there', async () => {
  const reward = { button_status: 0, num: 3 }
  const host = fakeHost(
    fakeServices({
      ACTIVITY_BIND_ANCHOR_TASK: () => status({ status: 1, reward }),
      ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD: () => {
        reward.button_status = 2
        return { dm_error: 0 }
      },
    }),
  )
  const page = startState(new BindAnchorPageState(fakePage(), 2001))
  await vi.waitUntil(() => page.info)
  await page.receive()
  reward.button_status = 1
  await page.reload()
  await Promise.all([page.receive(), page.receive()])
  expect(host.paramsOf('ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD')).toHaveLength(1)
  expect([shownToast(page.context), page.info?.reward?.button_status]).toEqual([
    '领取成功，礼物已放入包裹',
    2,
  ])
})

it('asks what has come of a binding whose panel was closed before the answer', async () => {
  fakeHost(fakeServices({ USER_INFO: { dm_error: 0, user: { id: 2001 } }, ACTIVITY_BIND_ANCHOR: null }))
  const onBound = vi.fn()
  const panel = startState(new GuardianBindPanelState(fakePage(), 2001, onBound))
  const binding = panel.bind()
  panel.end()
  await binding
  expect(onBound).toHaveBeenCalledTimes(1)
})
