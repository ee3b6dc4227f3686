import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { waitOut } from '../../testing/wait_out'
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

it('has received a reward though the answer got lost', async () => {
  const reward = { button_status: 1 }
  const services = {
    ACTIVITY_BIND_ANCHOR_TASK: () => status({ status: 1, reward }),
    ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD: null,
  }
  fakeHost(fakeServices(services))
  const page = startState(new BindAnchorPageState(fakePage(), 2001))
  await vi.waitUntil(() => page.info)
  await waitOut(page.receive)
  expect(shownToast(page.context)).toBe('网络请求失败，请稍后再试')
  reward.button_status = 2
  await page.receive()
  expect(shownToast(page.context)).toBe('领取成功，礼物已放入包裹')
})

it('tells of a binding whose answer got lost, also when its panel was closed before', async () => {
  const task = status({ status: 0, user_info: { id: 2001 } })
  fakeHost(fakeServices({ ACTIVITY_BIND_ANCHOR: null, ACTIVITY_BIND_ANCHOR_TASK: task }))
  const onBound = vi.fn()
  const panel = startState(new GuardianBindPanelState(fakePage(), 2001, onBound))
  const binding = panel.bind()
  panel.end()
  await binding
  await vi.waitFor(() => expect(onBound).toHaveBeenCalledTimes(1))
})
