import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { UserManager } from '../../app/session/user_manager'
import { Wallet } from '../../app/session/wallet'
import { PageContext } from '../../platform/pages/page_state'
import { bottomPopupRoute, pageRoute } from '../../platform/pages/route'
import { shared, usersOwn } from '../../platform/shared'
import { fakeServices } from '../../testing/fake_host'
import { fakePages, shownToast, startState } from '../../testing/fake_page'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { giftComboLayer } from '../combo_layer'
// The layer loads it when the panel opens.
import './gift_panel'
import { type GiftPanelState, giftPanelLayer } from './gift_panel_layer'
import { GiftSelectionController } from './gift_selection_controller'
import { OpenPanelState } from './open_panel_state'

const gifts = [
  { gift_id: 1, gift_name: '玫瑰', gold: 1, batch: 1 },
  { gift_id: 2, gift_name: '口红', gold: 60, batch: 0, gift_type: 1, tip: '说明' },
  { gift_id: 3, gift_name: '城堡', gold: 10, noble_level: 2, noble_tip: '贵族2级才能送' },
]
const tabs = [
  { tab_name: '热门', tab_type: 1, gifts },
  { tab_name: '盲盒', tab_type: 4, gifts: [{ gift_id: 9, gold: 5, batch: 1 }] },
  { tab_name: '背包', tab_type: 3 },
]
const goods = [
  { gid: 1, typ: 7, num: 3, batch: 1, name: '棒棒糖' },
  { gid: 2, typ: 7, num: 1, name: '气球' },
]
const accepted = { dm_error: 0 }
const services = {
  BUSI_GIFT_LIST: { ...accepted, tabs },
  BUSI_BAG_GOOD_SUMMARY: { ...accepted, tabs: [{ goods }] },
  PAYMENT_BALANCE: { ...accepted, gold_num: 100 },
  BUSI_GIFT_SEND: { ...accepted, gold: 90 },
  PLAY_BOX_OPEN: { ...accepted, gold: 85 },
}

let fake: FakeRoom<GiftPanelState>
let panel: OpenPanelState
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const answer = (other: Record<string, unknown>) => fake.host.answer(fakeServices({ ...services, ...other }))
const gold = () => usersOwn(Wallet).gold

/** The panel as its sheet shows it. */
async function open(options = {}) {
  const { context } = fake.room
  const route = bottomPopupRoute({ build: () => null })
  context.openOver(route)
  panel = startState(new OpenPanelState(new PageContext(context.navigator, route), fake.layer, options))
  void route.closed.then(() => panel.end())
  await pass(500)
}
const choose = (name: string) => {
  const gift = panel.choice.giftPages.flat().find(({ gift_name }) => gift_name === name)
  if (gift) panel.selectGift(gift, 0)
}
const tapTab = (name: string) => {
  const tab = panel.choice.tabs.find(({ tab_name }) => tab_name === name)
  if (tab) panel.switchTab(tab)
}
const isOpen = () => panel.context.mounted

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('Image', class {})
  fake = await enterFakeRoom(giftPanelLayer, services, giftComboLayer)
  await open()
})
afterEach(() => {
  fake.leave()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('sends a number of gifts from the open panel, and shows the balance at once', async () => {
  panel.choice.giftCount = 10
  const sending = panel.combo.send()
  expect(gold()).toBe(90)
  await sending
  const target = { receiver: 1, liveid: 'live1' }
  expect(fake.host.paramsOf('BUSI_GIFT_SEND')).toEqual([
    { gift_id: 1, ...target, gift_num: 10, source_type: 1, biz_id: 0 },
  ])
  expect([gold(), isOpen(), panel.combo.shown]).toEqual([90, true, true])
  tapTab('盲盒')
  expect(panel.choice.counts).toEqual([1])
  await panel.combo.send()
  expect(fake.host.paramsOf('PLAY_BOX_OPEN')).toEqual([
    { typ: 9, uid: 1001, recv_uid: 1, live_id: 'live1', count: 1 },
  ])
})

it('gives way to other gifts at once, and the button in the room goes on with them', async () => {
  choose('口红')
  expect(panel.choice.explained?.tip).toBe('说明')
  answer({ BUSI_GIFT_SEND: () => new Promise(() => {}) })
  void panel.combo.send()
  await pass()
  void panel.combo.send()
  await pass()
  expect([isOpen(), fake.layer.combo.shown, fake.layer.lastGift?.gift_name, gold()]).toEqual([
    false,
    true,
    '口红',
    40,
  ])
  expect(fake.host.paramsOf('BUSI_GIFT_SEND')).toHaveLength(1)
  answer({})
  await fake.layer.combo.send()
  expect(fake.host.paramsOf('BUSI_GIFT_SEND').at(-1)).toMatchObject({ gift_id: 2, gift_num: 1 })
})

it('sends what was chosen, whatever is tapped at once after it', async () => {
  choose('口红')
  const sending = panel.combo.send()
  tapTab('盲盒')
  await sending
  await pass()
  expect(fake.host.paramsOf('BUSI_GIFT_SEND')).toMatchObject([{ gift_id: 2 }])
  expect(fake.host.paramsOf('PLAY_BOX_OPEN')).toEqual([])
})

it.each<[string, object, unknown, string]>([
  ['too few diamonds', { gold_num: 5 }, { dm_error: 3004, error_msg: '钻石不足' }, '钻石不足'],
  ['no network', { gold_num: 5 }, null, '网络出错了~'],
])('stays and says why, takes back the price: %s', async (_, balance, refusal, toast) => {
  fakePages('recharge')
  answer({ PAYMENT_BALANCE: { ...accepted, ...balance }, BUSI_GIFT_SEND: refusal })
  await usersOwn(Wallet).load()
  choose('口红')
  void panel.combo.send()
  // Without an answer, the room has time to tell of it.
  await pass(refusal ? 0 : 5000)
  const { context } = fake.room
  expect([isOpen(), gold(), shownToast(context)]).toEqual([true, 5, toast])
  const isRefused = refusal !== null
  expect(context.navigator.top?.name === 'recharge').toBe(isRefused)
})

it('believes the room when the answer to a gift gets lost, once for each gift', async () => {
  const outcomes = async (...told: number[]) => {
    const sent = [panel.combo.send(), panel.combo.send()]
    await pass()
    for (const gift_id of told) await fake.say({ tp: 'gift', gift: { gift_id }, sender: { id: 1001 } })
    await pass(5000)
    await Promise.all(sent)
    return [shownToast(fake.room.context), gold()]
  }
  answer({ BUSI_GIFT_SEND: null, PAYMENT_BALANCE: null })
  expect(await outcomes(1, 1)).toEqual([undefined, 98])
  expect(await outcomes(1, 2)).toEqual(['网络出错了~', 97])
})

it('takes the price where an answer does not name the balance, and asks for that', async () => {
  answer({ BUSI_GIFT_SEND: accepted, PAYMENT_BALANCE: null })
  await panel.combo.send()
  expect(gold()).toBe(99)
  answer({ BUSI_GIFT_SEND: accepted, PAYMENT_BALANCE: { ...accepted, gold_num: 70 } })
  await panel.combo.send()
  await pass()
  expect(gold()).toBe(70)
})

it('takes late news of a gift for no news of the next one', async () => {
  await panel.combo.send()
  answer({ BUSI_GIFT_SEND: null })
  const next = panel.combo.send()
  await fake.say({ tp: 'gift', gift: { gift_id: 1 }, sender: { id: 1001 } })
  await pass(5000)
  await next
  expect(shownToast(fake.room.context)).toBe('网络出错了~')
})

it('tells the platform of what was sent, also again, and of what was refused', async () => {
  const tracked = () =>
    (fake.host.argsOf('track') as { eid: string; page: number }[])
      .filter(({ eid }) => eid === 'gift_send')
      .map(({ page }) => page)
  const gift = panel.choice.giftPages[0]?.[1]
  if (!gift) throw new Error('No gift')
  fake.layer.offerAgain(gift, Promise.resolve('more'), 2)
  await fake.layer.combo.send()
  answer({ BUSI_GIFT_SEND: { dm_error: 7 } })
  await fake.layer.combo.send()
  answer({ BUSI_GIFT_SEND: null })
  void fake.layer.combo.send()
  await pass(2000)
  expect([tracked(), fake.layer.combo.shown]).toEqual([[2, 2], true])
})

it("has no button in a live of one's own but that in the panel, where nothing is counted", async () => {
  Object.assign(fake.room, { isOwn: true })
  const gift = { ...panel.choice.giftPages[0]?.[0] } as never
  fake.layer.offerAgain(gift, Promise.resolve('more'), 0)
  panel.selectGift(gift, 0)
  expect(fake.layer.combo.shown).toBe(false)
  expect(JSON.stringify(fake.host.argsOf('track'))).not.toContain('gift_box_click')
})

it('opens the second of two tabs with one name', async () => {
  const twins = [tabs[0], { ...tabs[1], tab_name: '热门' }]
  answer({ BUSI_GIFT_LIST: { ...accepted, tabs: twins } })
  panel.loadAll()
  await pass()
  const second = panel.choice.tabs[1]
  if (second) panel.switchTab(second)
  expect(panel.choice.selectedGift?.gift_id).toBe(9)
})

it('lets only nobles give what is for them', async () => {
  const { navigator } = fake.room.context
  const open = navigator.stack.length
  choose('城堡')
  await panel.combo.send()
  expect(navigator.stack).toHaveLength(open + 1)
  logInAs(fakeUser({ noble: { level: 1 } }))
  await panel.combo.send()
  expect(shownToast(fake.room.context)).toBe('贵族2级才能送')
  expect(fake.host.paramsOf('BUSI_GIFT_SEND')).toEqual([])
})

it('empties the bag, gift by gift', async () => {
  tapTab('背包')
  const { choice } = panel
  expect([choice.selectedItem, choice.canSend]).toEqual([null, false])
  const [lollipops] = choice.bagPages.flat()
  if (!lollipops) throw new Error('No bag')
  panel.selectItem(lollipops)
  let left = 3
  answer({
    BUSI_BAG_GEN_ORDER_ID: { ...accepted, oid: 'o1' },
    BUSI_BAG_GOOD_OPER: ({ count }: { count: number }) => {
      left += count
      return { ...accepted, num: left }
    },
  })
  choice.giftCount = 10
  expect(choice.count).toBe(1)
  const sending = panel.combo.send()
  expect(lollipops.stock.left).toBe(2)
  await sending
  const thing = { gid: 1, typ: 7, count: -1 }
  expect(fake.host.paramsOf('BUSI_BAG_GEN_ORDER_ID')).toEqual([thing])
  expect(fake.host.paramsOf('BUSI_BAG_GOOD_OPER')).toEqual([
    { ...thing, oid: 'o1', liveid: 'live1', receiver: 1, biz: 0 },
  ])
  expect(panel.combo.shown).toBe(true)
  await Promise.all([panel.combo.send(), panel.combo.send(), panel.combo.send()])
  expect([left, panel.combo.shown, choice.selectedItem, choice.bagPages[0]?.length]).toEqual([
    0,
    false,
    null,
    1,
  ])
})

it('shows what a gift has won, but not what others win', async () => {
  answer({ PAYMENT_BALANCE: { ...accepted, gold_num: 120 } })
  const prize = { tp: 'gift', gift: { gift_id: 1, res_type: 1 }, prize_total: { show: 1 } }
  await fake.say({ ...prize, sender: { id: 5 } })
  await pass()
  expect(gold()).toBe(100)
  for (const id of [1001, 1001]) await fake.say({ ...prize, sender: { id } })
  await pass(800)
  expect([gold(), fake.host.paramsOf('PAYMENT_BALANCE').length]).toEqual([120, 2])
})

it('takes back what the service would not take out of the bag', async () => {
  tapTab('背包')
  const balloon = panel.choice.bagPages.flat()[1]
  if (!balloon) throw new Error('No bag')
  panel.selectItem(balloon)
  for (const order of [{ dm_error: 1 }, { ...accepted, oid: 'o1' }]) {
    answer({ BUSI_BAG_GEN_ORDER_ID: order, BUSI_BAG_GOOD_OPER: { dm_error: 1 } })
    await panel.combo.send()
    expect([balloon.stock.left, shownToast(fake.room.context)]).toEqual([1, '网络出错了~'])
  }
})

it('opens where the user was last, with the same gift, as far as it is still there', async () => {
  tapTab('热门')
  choose('口红')
  panel.context.route.close()
  const names = () => [panel.choice.tab?.tab_name, panel.choice.selectedGift?.gift_name]
  await open()
  expect(names()).toEqual(['热门', '口红'])
  answer({
    BUSI_GIFT_LIST: {
      ...accepted,
      tabs: [
        { tab_name: '新品', gifts: [] },
        { ...tabs[0], gifts: gifts.slice(0, 1) },
      ],
    },
  })
  panel.loadAll()
  await pass()
  expect([names(), panel.choice.canSend]).toEqual([['热门', undefined], false])
  tapTab('热门')
  expect(names()).toEqual(['热门', '玫瑰'])
  choose('玫瑰')
  expect(panel.choice.canSend).toBe(true)
  choose('玫瑰')
  expect(panel.choice.canSend).toBe(false)
  panel.context.route.close()
  await open({ only: 'bag' })
  expect(panel.choice.tabs).toEqual([])
})

it('asks once for what comes late, and for the bag as soon as there is one', async () => {
  panel.context.route.close()
  await pass()
  usersOwn(GiftSelectionController).tabs = null
  let answerLate = (_: unknown) => {}
  answer({ BUSI_GIFT_LIST: () => new Promise(done => (answerLate = done)) })
  fake.host.calls.length = 0
  await open({ only: 'bag' })
  await pass(3000)
  answerLate({ ...accepted, tabs })
  await pass()
  const asked = ['BUSI_GIFT_LIST', 'BUSI_BAG_GOOD_SUMMARY'].map(key => fake.host.paramsOf(key).length)
  expect(asked).toEqual([1, 1])
})

it('tells the next user nothing of the last one, and takes nothing from them', async () => {
  let answerLate = (_: unknown) => {}
  answer({ BUSI_GIFT_SEND: () => new Promise(done => (answerLate = done)) })
  const sending = panel.combo.send()
  await pass()
  shared(UserManager).currentUser = null
  logInAs(fakeUser({ id: 1002 }))
  answerLate({ dm_error: 3004, error_msg: '钻石不足' })
  await sending
  expect([gold(), panel.choice.tabs, shownToast(fake.room.context)]).toEqual([null, [], undefined])
})

it('opens once, lets the room know, and closes with it', async () => {
  const { navigator } = fake.room.context
  // Not over what a link has opened while its code was on the way.
  void fake.layer.open()
  const page = navigator.push(pageRoute({ build: () => null }))
  await vi.dynamicImportSettled()
  await pass()
  expect(navigator.top).toBe(page)
  page.close()
  const before = navigator.stack.length
  fake.layer.combo.notify()
  for (const _ of [1, 2]) void fake.layer.open()
  await vi.dynamicImportSettled()
  await pass()
  const { isOpen, combo } = fake.layer
  expect([navigator.stack.length - before, isOpen, combo.shown]).toEqual([1, true, false])
  await fake.say({ tp: 'gift', gift: { gift_id: 1, res_type: 1 }, sender: { id: 1001 } })
  navigator.top?.close()
  await pass()
  expect(fake.host.paramsOf('BUSI_GIFT_LOG_UPLOAD')).toMatchObject([{ gift_id: 1, action: 1 }])
  void fake.layer.open()
  await pass()
  expect(navigator.stack.length).toBe(before + 1)
  fake.leave()
  expect(navigator.stack.length).toBe(before)
})
