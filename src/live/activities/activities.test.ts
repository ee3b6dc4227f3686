/*
 * Tests the activities of a live room from the list of plays to the web popups and picture links.
 * Each test enters a fake room with prepared replies, acts through the layer or a popup state, and
 * judges the outcome by the navigator's stack, the calls the fake host received and the events on
 * the bus. Time is faked throughout, because several rules depend on exact delays.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AuditSwitch } from '../../app/session/audit_switch'
import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent, RefreshEvent } from '../../base/events'
import type { PlayActivity } from '../../net/live/play_activity'
import { deferred } from '../../platform/deferred'
import { PageContext } from '../../platform/pages/page_state'
import { bottomPopupRoute, type Route } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { fakePages, shownToast, startState } from '../../testing/fake_page'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { GivingState } from '../doors'
import { type ActivitiesState, activitiesLayer } from './activities_layer'
import { H5PopupState } from './h5_popup_state'
import { RoomActivityBannerState } from './room_activity_banner_state'

/**
 * The second play spells its switch paly_switch and is listed all the same. The third is off and
 * drops out, so place 2 of the shown list is play 4, which has no address.
 */
const plays = [
  { play_switch: 1, play_id: 1, play_name: '转盘', play_url: 'https://play.cn/wheel' },
  { paly_switch: 1, play_id: 2, play_name: '心愿', play_url: 'https://play.cn/wish?a=1' },
  { play_switch: 0, play_id: 3, play_name: '旧的' },
  { play_switch: 1, play_id: 4, play_name: '没有地址' },
]
const entry = { show: true, img: 'i', schema_url_user: 'https://play.cn/star', half: true }

let fake: FakeRoom<ActivitiesState>
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const navigator = () => fake.room.context.navigator
const tops = () => navigator().stack.map(({ name }) => name)
const tracked = (eid: string) =>
  (fake.host.argsOf('track') as { eid: string }[]).filter(event => event.eid === eid)

/**
 * The widget reply holds one entry that shows and one that does not, so the layer ends up with a
 * single entry. Replies passed in services replace the prepared ones.
 */
async function enter(services = {}): Promise<void> {
  fake = await enterFakeRoom(activitiesLayer, {
    LIVE_PLAY_LIST: { dm_error: 0, data: { list: plays } },
    LIVE_WIDGET_LIST: { dm_error: 0, data: [entry, { ...entry, show: false }] },
    ...services,
  })
  // This uid is the one that later appears in the address of an opened activity.
  fake.host.answer({ 'kadu.base.bridge': { getAtom: { uid: '1001' } } })
  fakePages('recharge', 'wallet', 'userProfile', 'share')
  await pass(1000)
}

beforeEach(() => {
  vi.useFakeTimers()
  // An event target is enough for window here: openPopup dispatches its message events on it.
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('location', { origin: 'https://client.cn' })
  vi.stubGlobal('fetch', async () => ({}))
})
afterEach(() => {
  // The room is left while the stubs and the faked clock are still in place.
  fake.leave()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('lists what is on, and marks what the user has not opened on this phone', async () => {
  await enter()
  const { layer } = fake
  const shown = () => layer.plays.map(play => [play.play_id, layer.isNew(play)])
  const open = async (place: number) => {
    await layer.openActivity(layer.plays[place] as PlayActivity)
    // Goes back to the room, so that the next activity opens from the same stack.
    navigator().popUntil(({ name }) => name === '/roomPage')
  }
  expect(shown()).toEqual([
    [1, true],
    [2, true],
    [4, true],
  ])
  await open(0)
  expect([shown()[0], layer.entries.length]).toEqual([[1, false], 1])
  // While this switch is on, plays, entries and the mark for new ones are all empty; they come
  // back when it is off.
  shared(AuditSwitch).reviewing = true
  expect([layer.plays, layer.entries, layer.hasNew]).toEqual([[], [], false])
  shared(AuditSwitch).reviewing = false
  // The marks belong to the user: for 1002 play 1 is new again, though the first user has opened
  // it, and just play 2 loses its mark.
  logInAs(fakeUser({ id: 1002 }))
  await open(1)
  expect(shown().map(([, isNew]) => isNew)).toEqual([true, false, true])
})

/** The list of activities, opened, with what its rows do. */
async function openSheet() {
  await fake.layer.openPlaySheet()
  const sheet = navigator().top as Route
  const tap = (place: number) => fake.layer.openActivity(fake.layer.plays[place] as PlayActivity)
  return { sheet, tap }
}

it('opens the activity that was tapped last in the place of the list, and tells it of the room', async () => {
  await enter()
  // Held back so that both taps are under way before either can open its page.
  const atom = deferred<unknown>()
  fake.host.answer({ 'kadu.base.bridge': { getAtom: () => atom.promise } })
  const { sheet, tap } = await openSheet()
  const taps = [tap(0), tap(1)]
  atom.resolve({ uid: '1001' })
  await Promise.all(taps)
  const popup = navigator().top as Route
  // Builds the popup's element without drawing it, to read the props it would get.
  const { props } = popup.options.build(popup) as { props: object }
  // The address of play 2 already has a query, so the room and the user are joined to it with &
  // after a=1.
  expect(props).toMatchObject({
    url: 'https://play.cn/wish?a=1&liveid=live1&live_ownerid=1&uid=1001',
    playId: 2,
  })
  // The sheet is gone and one popup lies over the room, yet both taps were tracked.
  expect([sheet.alive, tops().length, tracked('live_play_click').length]).toEqual([false, 2, 2])
  fake.room.onLiveEnded()
  expect(popup.alive).toBe(false)
})

it('opens nothing over what came meanwhile, and says when there is no web page', async () => {
  await enter()
  const { sheet, tap } = await openSheet()
  // Play 4 has no address: the sheet stays open and no message appears.
  await tap(2)
  expect([sheet.alive, shownToast(fake.room.context)]).toEqual([true, undefined])
  // A script address is not opened as a page; the user gets a toast and the sheet stays.
  const bad = { ...(fake.layer.plays[2] as PlayActivity), play_url: 'javascript:alert(1)//' }
  await fake.layer.openActivity(bad)
  expect([sheet.alive, shownToast(fake.room.context)]).toEqual([true, '页面打开失败，请稍后再试'])
  // The sheet closes while the activity is still opening. Its page must then not appear over the
  // room.
  const opening = tap(0)
  sheet.close()
  await opening
  expect(tops()).toEqual(['/roomPage'])
})

/** An open popup whose page is touched and asks, and hears answers. It has loaded long ago, or just now. */
function openPopup(playId: number, { hasSettled = true } = {}) {
  // Serves both as the frame's window and as the source of the messages, so they count as coming
  // from this popup's page.
  const page = { postMessage: vi.fn() }
  // The pushed route has no name, so the stack is two high before the page asks for anything, and
  // undefined as the top name means that this popup is still on top.
  const context = new PageContext(navigator(), navigator().push(bottomPopupRoute({ build: () => null })))
  const state = startState(new H5PopupState(context, { room: fake.room, url: 'https://play.cn', playId }))
  state.messenger.frame = { contentWindow: page } as never
  state.messenger.onLoaded()
  // Requests are refused for the first 500 ms after loading, so most tests step past that.
  if (hasSettled) vi.advanceTimersByTime(500)
  const ask = (message: string, data?: string) => {
    // Reports a touch before each message, since a page without one gets nothing. An undefined
    // data is left out of the JSON.
    state.messenger.touches.onPointer()
    const asked = { data: JSON.stringify({ message, data }), source: page, origin: 'https://play.cn' }
    window.dispatchEvent(Object.assign(new Event('message'), asked))
    return pass()
  }
  return { state, ask, page, context }
}

// The last column is the name on top afterwards, undefined where nothing happens. Names and values
// must match in case: payment and Close do nothing.
it.each([
  ['JumpPage', 'lorvan://pname=personalhome&user=7', 'userProfile'],
  ['JumpPage', '', undefined],
  ['Payment', 'room', 'recharge'],
  ['Payment', undefined, 'wallet'],
  ['Payment', 'other', undefined],
  ['payment', 'room', undefined],
  ['WebviewControl', 'close', '/roomPage'],
  ['WebviewControl', 'Close', undefined],
  ['getAtom', '', undefined],
])('gives a page what it may ask for, once: %s %s', async (message, data, opened) => {
  await enter()
  const { ask } = openPopup(1)
  await ask(message, data)
  await ask(message, data)
  // Closing leaves the room alone, 1; an opened page lies over popup and room, 3; a refusal leaves
  // those two. Asking twice adds no second page.
  expect([tops().at(-1), tops().length]).toEqual([opened, opened === '/roomPage' ? 1 : opened ? 3 : 2])
})

it('opens links one at a time, and nothing for a page that nobody has touched', async () => {
  await enter()
  const { ask } = openPopup(1)
  const launches = () => fake.host.argsOf('launch').length
  fake.host.answer({ 'kadu.launcher.bridge': { canLaunch: true, launch: true } })
  const flood = async () => {
    // All 500 messages come with a touch, and still one link is launched within the two seconds.
    for (let time = 0; time < 500; time++) void ask('JumpPage', 'lorvan://pname=web&url=https%3A%2F%2Fa.b')
    await pass(2000)
    return launches()
  }
  expect(await flood()).toBe(1)
  // Replaces the browser's global, not this file's navigator helper. Without user activation the
  // touch that ask reports is not enough: the count of launches stays at 1 and no payment page
  // opens.
  vi.stubGlobal('navigator', { userActivation: { isActive: false } })
  await ask('Payment')
  expect([await flood(), tops().length]).toEqual([1, 2])
})

it('lets no page use the touch that opened it', async () => {
  await enter()
  const { ask } = openPopup(1, { hasSettled: false })
  // One millisecond short of the 500, the request is refused; after one more, the same request
  // opens a page.
  await pass(499)
  await ask('Payment')
  expect(tops()).toHaveLength(2)
  await pass(1)
  await ask('Payment')
  expect(tops()).toHaveLength(3)
})

it('hides the button that gives again when a page of the second kind sells diamonds', async () => {
  await enter()
  const onHidden = vi.fn()
  const stop = AppEventBus.on(GiftViewEvent, onHidden)
  // The same request from playId 3 fires no GiftViewEvent, while playId 2 fires exactly one.
  await openPopup(3).ask('Payment', 'room')
  expect(onHidden).not.toHaveBeenCalled()
  await openPopup(2).ask('Payment', 'room')
  expect(onHidden).toHaveBeenCalledOnce()
  stop()
})

// The columns are the play, the tab asked for, what the gifts are opened with, and whether the
// popup steps aside. An unknown tab such as x falls back to gifts; playId 1 may not open them at
// all.
it.each([
  [1, undefined, null, false],
  [2, undefined, 'gifts', true],
  [2, 'backpack', 'bag', true],
  [7, 'x', 'gifts', false],
])('lets a page of kind %s open the gifts: %s', async (playId, tab, only, givesWay) => {
  await enter()
  // Keeps the gifts open until the test resolves it. The second request comes during that time and
  // must not open them again.
  const closed = deferred<void>()
  const open = vi.fn(() => closed.promise)
  vi.spyOn(fake.room, 'layer').mockImplementation(type => (type === GivingState ? { open } : null) as never)
  const { state, ask } = openPopup(playId)
  await ask('GiftWall', tab)
  await ask('GiftWall', tab)
  await pass(250)
  expect(open.mock.calls).toEqual(only ? [[{ only }]] : [])
  expect(state.isAside).toBe(givesWay)
  // Once the gifts close, a popup that stepped aside comes back.
  closed.resolve()
  await pass()
  expect(state.isAside).toBe(false)
})

it('tells the page of a finished payment, a moment later, and of nothing else', async () => {
  await enter()
  const { page } = openPopup(1)
  // A follow refreshes too but must not reach the page. The recharge does, 1300 ms later: nothing
  // after 1299, the message one millisecond on.
  AppEventBus.fire(new RefreshEvent(RefreshEvent.follow))
  AppEventBus.fire(new RefreshEvent(RefreshEvent.recharged))
  await pass(1299)
  expect(page.postMessage).not.toHaveBeenCalled()
  await pass(1)
  // Compared as text, so the uneven blanks and the order of the keys count.
  const paid = '{"dm_error": 0,"type":"paySuccess", "error_msg":"充值成功"}'
  expect(page.postMessage.mock.calls).toEqual([[paid, '*']])
})

it('leads from a picture to its web page or into the app, and hides what leads nowhere', async () => {
  await enter()
  const launched = () => fake.host.argsOf('launch') as object[]
  fake.host.answer({ 'kadu.launcher.bridge': { canLaunch: true, launch: true } })
  const state = startState(new RoomActivityBannerState(fake.room, fake.room))
  const [web] = fake.layer.entries
  if (!web) throw new Error('No picture')
  const profile = { ...web, schema_url_user: 'lorvan://pname=personalhome&user=7' }
  const unknown = { ...web, schema_url_user: 'lorvan://pname=somewhere' }
  // The link with an unknown pname and the entry without a picture are left out.
  expect(state.shownOf([web, profile, unknown, { ...web, img: '' }])).toEqual([web, profile])
  state.openEntry(web)
  // The launch goes through the host and needs this wait; the profile below is on the stack at
  // once.
  await pass()
  // The opened address carries the owner and the room, while the tracked one below is without
  // them. half in the entry becomes halfDisplay.
  const url = 'https://play.cn/star?liveuid=1&liveid=live1'
  expect(launched()).toMatchObject([{ url, halfDisplay: true }])
  state.openEntry(profile)
  expect(tops().at(-1)).toBe('userProfile')
  expect(tracked('live_e_activity_click')).toMatchObject([
    { url: 'https://play.cn/star' },
    { url: 'lorvan://pname=personalhome&user=7&live=1' },
  ])
})
