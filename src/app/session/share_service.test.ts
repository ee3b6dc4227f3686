import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ShareTarget } from '../../channels/share_channel'
import type { PageContext } from '../../platform/pages/page_state'
import { endUsersOwn, usersOwn } from '../../platform/shared'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { type Shared, ShareService } from './share_service'

const { wechat, moments, qq, qqZone } = ShareTarget
const data = { share_title: '标题', share_des: '说明', share_img: 'https://i/1.jpg', share_link: 'https://l' }
const sent = { errcode: 0, msg: '分享成功' }
const room = { uid: 7, liveId: 'live7' }

let host: FakeHost
let page: PageContext
const onShared = vi.fn()
const file = vi.fn(async () => new Blob(['abc'], { type: 'image/webp' }))
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const share = (target: ShareTarget, thing: Shared = room) =>
  usersOwn(ShareService).shareTo(page, thing, target, onShared)
const answerHost = (answer: unknown) =>
  host.answer({
    'kadu.share.bridge': { shareByWX: answer, shareByQQ: answer },
    'lvlive.media': { save: { path: '/icon' } },
  })

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  resetApp()
  logInAs()
  page = fakePage()
  host = fakeHost(fakeServices({ KADU_SHARE_INFO: { dm_error: 0, data } }))
  answerHost(sent)
  vi.spyOn(CachedBytesLoader, 'forKey').mockReturnValue({ file } as unknown as CachedBytesLoader)
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

it.each([
  [wechat, 'shareByWX', 1, 'weixin'],
  [moments, 'shareByWX', 1, 'weixinfri'],
  [qq, 'shareByQQ', 2, 'qq'],
  [qqZone, 'shareByQQ', 2, 'qq_zone'],
] as const)('hands the card to the app of target %s', async (type, method, shareType, platform) => {
  await share(type)
  const { iconUrl, ...card } = host.argsOf(method)[0] as { iconUrl: string }
  expect(card).toEqual({ title: '标题', content: '说明', linkUrl: 'https://l', type })
  if (method === 'shareByWX') expect(iconUrl).toBe('/icon')
  else expect(iconUrl).toContain(`${encodeURIComponent(data.share_img)}&w=150&h=150`)
  const params = { userId: 1001, sharedUserId: 7, liveId: 'live7', shareType }
  expect(host.paramsOf('KADU_SHARE_INFO')).toEqual([params])
  expect(host.argsOf('track')).toMatchObject([
    { eid: 'share_action', type: 'live', stage: 'pub', live_id: 'live7', live_uid: 7, platform },
  ])
  expect([host.toasts(), onShared.mock.calls.length]).toEqual([['分享成功'], 1])
})

it('shares a profile, and a card without a picture', async () => {
  host.answer(fakeServices({ KADU_SHARE_INFO: { dm_error: 0 } }))
  await share(wechat, { uid: 7 })
  expect(host.paramsOf('KADU_SHARE_INFO')).toMatchObject([{ liveId: null }])
  expect(host.argsOf('track')[0]).not.toHaveProperty('stage')
  const nothing = { title: null, content: null, linkUrl: null, iconUrl: null, type: 1 }
  expect(host.argsOf('shareByWX')).toEqual([nothing])
  expect(file).not.toHaveBeenCalled()
})

it.each([
  ['the platform refuses', { dm_error: 5, error_msg: '主播已下播' }, sent, '主播已下播'],
  ['no card comes', null, sent, '分享失败'],
  ['the app is missing', { dm_error: 0 }, '{"errcode":-1,"msg":"未安装微信"}', '未安装微信'],
  ['the host fails', { dm_error: 0 }, () => Promise.reject(new Error('no')), '分享失败'],
  ['the host says nothing', { dm_error: 0 }, null, undefined],
])('says why nothing was shared when %s', async (_, info, answer, told) => {
  host.answer(fakeServices({ KADU_SHARE_INFO: info }))
  answerHost(answer)
  await share(wechat)
  expect([host.toasts()[0], onShared.mock.calls.length]).toEqual([told, 0])
})

it('opens no other app for somebody who has turned away, and tells the next user nothing', async () => {
  host.answer(
    fakeServices({ KADU_SHARE_INFO: () => new Promise(done => setTimeout(done, 50, { dm_error: 0 })) }),
  )
  void share(wechat)
  page.navigator.resetTo(fakePage().route)
  await pass(100)
  expect(host.argsOf('shareByWX')).toEqual([])
  page = fakePage()
  answerHost(() => new Promise(done => setTimeout(done, 50, sent)))
  void share(wechat)
  await pass(60)
  endUsersOwn()
  await pass(100)
  expect([host.argsOf('shareByWX').length, host.toasts(), onShared.mock.calls.length]).toEqual([1, [], 0])
})
