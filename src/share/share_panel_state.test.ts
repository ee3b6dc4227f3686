import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ShareTarget } from '../channels/share_channel'
import { fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { SharePanelState } from './share_panel_state'

const { wechat, qq } = ShareTarget
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
})
afterEach(() => vi.useRealTimers())

it('shares once however often it is tapped, and again when the other app never answers', async () => {
  const host = fakeHost({
    ...fakeServices({ KADU_SHARE_INFO: { dm_error: 0 } }),
    'kadu.share.bridge': { shareByWX: () => new Promise(() => {}), shareByQQ: { errcode: 0, msg: '' } },
  })
  const panel = startState(new SharePanelState(fakePage(), { uid: 7 }))
  for (const target of [wechat, wechat, qq]) void panel.shareTo(target)
  await pass(100)
  expect([host.argsOf('shareByWX').length, host.argsOf('shareByQQ').length, panel.target]).toEqual([1, 0, 1])
  await pass(1500)
  expect([panel.target, panel.context.mounted]).toEqual([null, true])
  await panel.shareTo(qq)
  expect([host.argsOf('shareByQQ').length, panel.context.mounted]).toEqual([1, false])
})
