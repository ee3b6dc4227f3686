import type { ReactElement } from 'react'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CurrentRoom } from '../app/session/current_room'
import { LiveCloser } from '../app/session/live_closer'
import { AppEventBus } from '../base/app_event_bus'
import { LiveEndedEvent } from '../base/events'
import { noticesLayer } from '../live/notices'
import { linkPkLayer } from '../pk/link_pk_layer'
import { LinkPkState } from '../pk/link_pk_state'
import { type AppLifecycleState, appLifecycle } from '../platform/host/app_lifecycle'
import { pageRoute } from '../platform/pages/route'
import { forgetShared, shared, usersOwn } from '../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, fakePages, shownToast } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { BroadcasterLivePageState } from './broadcaster_live_page_state'
import { networkBadgeLayer } from './overlay/network_badge'

const prepared = { dm_error: 0, slot: 3, id: 'live7', publish_addr: 'rtmp://push/live7' }
const fine = { dm_error: 0 }
// A host may count from 0.
const camera = { createPusher: { id: 0 }, startPreview: null, startPushVideoStream: null }

let host: FakeHost
let page: BroadcasterLivePageState

async function open(services: Parameters<typeof fakeServices>[0] = {}) {
  host = fakeHost({
    ...fakeServices({ ROOM_LIVE_PRE: prepared, ROOM_LIVE_START: fine, ROOM_LIVE_STOP: fine, ...services }),
    'kadu/stream_plugin': camera,
  })
  page = new BroadcasterLivePageState(fakePage('broadcast'), [noticesLayer, linkPkLayer, networkBadgeLayer])
  page.begin()
  await vi.advanceTimersByTimeAsync(0)
}

const goLive = async () => {
  void page.startLive()
  await vi.advanceTimersByTimeAsync(3000)
}
const stops = () => host.paramsOf('ROOM_LIVE_STOP')

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
  fakePages('liveEnd')
  logInAs()
})

it('goes live once, and shows what it has brought', async () => {
  await open()
  void page.startLive()
  await goLive()
  expect(host.paramsOf('ROOM_LIVE_START')).toHaveLength(1)
  expect(host.argsOf('enterRoom')).toEqual([{ roomid: 'live7' }])
  expect(host.argsOf('startPushVideoStream')).toMatchObject([
    { id: 0, stream: prepared.publish_addr, slot_id: 3 },
  ])
  expect(shared(CurrentRoom).broadcastRoom?.id).toBe('live7')
  const ended = vi.fn()
  page.on(AppEventBus, LiveEndedEvent, ended)
  void page.stopLive()
  await vi.advanceTimersByTimeAsync(0)
  expect(ended.mock.calls).toEqual([[new LiveEndedEvent(1001, 'live7')]])
  const { navigator } = page.context
  expect([navigator.top?.name, stops(), host.argsOf('releasePusher')]).toEqual([
    'liveEnd',
    [{ id: 'live7' }],
    [{ id: 0 }],
  ])
  expect(host.argsOf('stopPushStream')).toEqual([{ id: 0 }])
  // The host may drop what is said to a room that has been left.
  const told = host.calls.map(({ method, args }) => (args as { tp?: string } | null)?.tp ?? method)
  expect(told.filter(what => ['c.lr', 'leaveRoom'].includes(what))).toEqual(['c.lr', 'leaveRoom'])
})

it('is live where the platform says so, though the answer to the start got lost', async () => {
  await open({ ROOM_LIVE_START: null, ROOM_LIVE_STAT: { ...fine, alive: 1 } })
  await goLive()
  expect([page.phase, host.paramsOf('ROOM_LIVE_START').length]).toEqual(['live', 1])
})

it('shows the camera a second after the call, whatever an Android host answers, and how the live gets out', async () => {
  await open()
  const getNetworkStatus = '{"stauts":"较差"}'
  host.answer({ 'kadu/stream_plugin': { startPreview: () => new Promise(() => {}), getNetworkStatus } })
  page.startPreview()
  await vi.advanceTimersByTimeAsync(1000)
  expect(page.hasPicture).toBe(true)
  await goLive()
  await vi.advanceTimersByTimeAsync(5000)
  expect(page.networkQuality).toBe('较差')
})

it('counts the seconds that the broadcaster is there', async () => {
  await open()
  await goLive()
  await vi.advanceTimersByTimeAsync(4000)
  appLifecycle.change('paused')
  await vi.advanceTimersByTimeAsync(60_000)
  appLifecycle.change('resumed')
  await vi.advanceTimersByTimeAsync(3000)
  void page.stopLive()
  expect(host.argsOf('track')).toContainEqual(expect.objectContaining({ eid: 'live_end', duration_s: 7 }))
})

describe('when the phone does not find its place', () => {
  const startLost = async () => {
    await open()
    host.answer({ 'kadu.location.bridge': { getLocation: () => new Promise(() => {}) } })
    void page.startLive()
  }

  it('goes live without', async () => {
    await startLost()
    await vi.advanceTimersByTimeAsync(3000)
    expect([page.phase, host.paramsOf('ROOM_LIVE_START')]).toMatchObject(['live', [{ city: null }]])
  })

  it('starts nothing for a page that has gone', async () => {
    await startLost()
    page.end()
    await vi.advanceTimersByTimeAsync(5000)
    expect([host.paramsOf('ROOM_LIVE_START'), stops()]).toEqual([[], []])
  })
})

describe('never leaves a live open that nobody knows of', () => {
  it.each([
    ['while the answer is awaited', 0],
    ['while it is counted down', 1500],
  ])('when its page goes %s', async (_, after) => {
    await open()
    void page.startLive()
    await vi.advanceTimersByTimeAsync(after)
    page.end()
    await vi.advanceTimersByTimeAsync(5000)
    expect([host.argsOf('enterRoom'), stops()]).toEqual([[], [{ id: 'live7' }]])
    expect(shared(CurrentRoom).broadcastRoom).toBeNull()
  })

  it('when the start gets no answer, and the stop none either at first', async () => {
    let attempts = 0
    const stop = () => (++attempts < 3 ? Promise.reject(new Error('offline')) : fine)
    await open({ ROOM_LIVE_START: () => Promise.reject(new Error('offline')), ROOM_LIVE_STOP: stop })
    await goLive()
    await vi.advanceTimersByTimeAsync(5000)
    expect([page.phase, page.countdown, page.startLive.busy]).toEqual(['preview', 0, false])
    page.leavePage()
    page.end()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(attempts).toBe(3)
  })
})

it('closes a room that an unanswered attempt may have opened, though the next one was refused', async () => {
  let attempts = 0
  const start = () => (++attempts === 1 ? Promise.reject(new Error('offline')) : { dm_error: 9 })
  await open({ ROOM_LIVE_START: start })
  await goLive()
  await vi.advanceTimersByTimeAsync(5000)
  await goLive()
  page.leavePage()
  page.end()
  await vi.advanceTimersByTimeAsync(0)
  expect([attempts, stops()]).toEqual([2, [{ id: 'live7' }]])
})

it.each([
  ['ended with the app', () => forgetShared()],
  [
    'ended with the session',
    async () => {
      host.answer(fakeServices({ ROOM_LIVE_STOP: { dm_error: 604 } }))
      page.end()
      await vi.advanceTimersByTimeAsync(0)
    },
  ],
])('a live that %s is closed at the next start', async (_, end) => {
  await open()
  await goLive()
  await end()
  host.answer(fakeServices({ ROOM_LIVE_STOP: fine }))
  const before = stops().length
  logInAs()
  for (let start = 1; start <= 2; start++) await usersOwn(LiveCloser).closeForgotten()
  expect(stops().slice(before)).toEqual([{ id: 'live7' }])
})

it('begins no live that would have no picture', async () => {
  await open()
  host.answer({ 'kadu/stream_plugin': { createPusher: () => Promise.reject(new Error('refused')) } })
  page = new BroadcasterLivePageState(fakePage('broadcast'), [])
  page.begin()
  await vi.advanceTimersByTimeAsync(0)
  await goLive()
  expect([host.paramsOf('ROOM_LIVE_START'), page.countdown]).toEqual([[], 0])
})

it('leads to the figures however the platform takes the end', async () => {
  await open({ ROOM_LIVE_STOP: () => new Promise(() => {}) })
  await goLive()
  void page.stopLive()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(page.context.navigator.top?.name).toBe('liveEnd')
})

it('leads to the figures when the platform has ended the live while the app was away, not when the stream rested', async () => {
  await open({ ROOM_LIVE_STAT: { dm_error: 0, alive: 0 } })
  await goLive()
  const comeBack = async (alive: number, next: AppLifecycleState = 'resumed') => {
    appLifecycle.change('paused')
    appLifecycle.change('resumed')
    await vi.advanceTimersByTimeAsync(5000)
    appLifecycle.change(next)
    host.answer(fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive } }))
    await vi.advanceTimersByTimeAsync(85_000)
    return page.context.navigator.top?.name
  }
  const seen = [await comeBack(1), await comeBack(0), await comeBack(0, 'inactive'), await comeBack(0)]
  expect(seen).toEqual(['broadcast', 'broadcast', 'broadcast', 'liveEnd'])
})

it('takes no letter away when the platform ends the live: the figures come after it', async () => {
  await open()
  await goLive()
  const { navigator } = page.context
  const letter = navigator.push(pageRoute({ name: 'letter', build: () => null }))
  page.onLiveEnded()
  await vi.advanceTimersByTimeAsync(0)
  const meanwhile = [navigator.top?.name, shownToast(page.context), shared(CurrentRoom).broadcastRoom]
  expect(meanwhile).toEqual(['letter', '直播已结束', null])
  letter.close()
  await vi.advanceTimersByTimeAsync(0)
  expect(navigator.top?.name).toBe('liveEnd')
})

it('asks nothing to end a live that has not begun', async () => {
  await open({ ROOM_LIVE_START: { dm_error: 9, error_msg: '暂时不能开播' } })
  await goLive()
  page.leavePage()
  page.end()
  await vi.advanceTimersByTimeAsync(5000)
  expect([page.phase, stops()]).toEqual(['preview', []])
})

describe('while linked', () => {
  const link = { tp: 'link_start', linkid: 'l1', away: { id: 3 } }
  const pk = { ...link, tp: 'pk_start', pkid: 'p1', countdown: 60 }
  const say = async (...ms: object[]) => {
    void host.call('kadu.room.link.bridge', 'onMessage', { b: { ev: 's.m' }, ms })
    await vi.advanceTimersByTimeAsync(100)
  }
  const question = () => {
    const { top } = page.context.navigator
    if (!top || top === page.context.route) return null
    const { props } = top.options.build(top) as ReactElement<{
      content: string
      options: { onConfirm: () => void }
    }>
    return props
  }

  it.each([
    ['连线', [link]],
    ['PK', [link, pk]],
  ])('the way out ends the %s first, and the live goes on', async (what, messages) => {
    await open({ LIVE_PK_STOP_LINK: fine })
    await goLive()
    for (const message of messages) {
      page.leavePage()
      expect(question()).not.toBeNull()
      await say(message)
      expect(question()).toBeNull()
    }
    page.leavePage()
    expect(question()?.content).toBe(`确定结束${what}吗？`)
    question()?.options.onConfirm()
    await vi.advanceTimersByTimeAsync(0)
    expect([page.phase, page.sharesScreen, host.paramsOf('LIVE_PK_STOP_LINK')]).toEqual([
      'live',
      false,
      [{ live_id: 'live7' }],
    ])
  })

  it.each([
    ['refused', { dm_error: 5, error_msg: '稍后再试' }, 1, '稍后再试'],
    ['lost', null, 3, '未知异常'],
  ])('a link whose end is %s goes on until it is ended again', async (_, answer, attempts, told) => {
    await open({ LIVE_PK_STOP_LINK: answer })
    await goLive()
    await say(link)
    const layer = page.layer(LinkPkState)
    void layer?.stop()
    await vi.advanceTimersByTimeAsync(1500)
    expect([page.sharesScreen, shownToast(page.context)]).toEqual([true, told])
    expect(host.paramsOf('LIVE_PK_STOP_LINK')).toHaveLength(attempts)
    // The platform may know of none any more.
    page.leavePage()
    expect(question()?.content).toBe('确定结束连线吗？')
    question()?.options.onConfirm()
    await vi.advanceTimersByTimeAsync(0)
    expect([page.phase, page.sharesScreen]).toEqual(['live', false])
  })

  it('a link whose end is not answered keeps nobody in it, nor live', async () => {
    await open({ LIVE_PK_STOP_LINK: () => new Promise(() => {}) })
    await goLive()
    await say(link)
    void page.layer(LinkPkState)?.stop()
    await vi.advanceTimersByTimeAsync(5000)
    for (const ended of [0, 1]) {
      page.leavePage()
      question()?.options.onConfirm()
      await vi.advanceTimersByTimeAsync(0)
      expect([page.sharesScreen, stops().length]).toEqual([false, ended])
    }
  })

  it.each(['c.jr', 's.d'])('hears of it beside a word for viewers: %s', async ev => {
    await open()
    await goLive()
    void host.call('kadu.room.link.bridge', 'onMessage', { b: { ev, err: 3000 }, c: '再见', ms: [link] })
    await vi.advanceTimersByTimeAsync(100)
    expect([page.context.navigator.top, page.sharesScreen]).toEqual([page.context.route, true])
  })

  it('the late answer to the end of a link says nothing of the next one', async () => {
    const late = () => new Promise(resolve => setTimeout(() => resolve(fine), 5000))
    await open({ LIVE_PK_STOP_LINK: late })
    await goLive()
    await say(link)
    void page.layer(LinkPkState)?.stop()
    await say({ tp: 'link_end' })
    await say({ ...link, linkid: 'l2' })
    await vi.advanceTimersByTimeAsync(5000)
    expect(page.sharesScreen).toBe(true)
  })

  it('the end of the live is the end of the link', async () => {
    await open()
    await goLive()
    await say(link)
    page.end()
    await vi.advanceTimersByTimeAsync(100)
    expect([host.paramsOf('LIVE_PK_STOP_LINK'), stops()]).toEqual([[{ live_id: 'live7' }], [{ id: 'live7' }]])
  })
})
