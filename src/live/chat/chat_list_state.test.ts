import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppRouter } from '../../app/router/app_router'
import { Wallet } from '../../app/session/wallet'
import { readRecord } from '../../models/record'
import { usersOwn } from '../../platform/shared'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { FakeLiveRoom } from '../../testing/fake_live_room'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { NoticesState, noticesLayer } from '../notices'
import { RoomSpecialEffectMessage } from '../room_messages'
import { BarrageType } from './barrage_type'
import { RoomChatListState } from './chat_list_state'

let room: FakeLiveRoom
let chat: RoomChatListState
let said = 0

const read = (item: object) => readRecord(RoomSpecialEffectMessage, item) as RoomSpecialEffectMessage
const line = (text: string, ...more: object[]) => read({ tp: 'pub', paragraph: [{ c: text }, ...more] })
const say = (count: number) => {
  for (let n = 0; n < count; n++) chat.addItem(line(`${++said}`))
}
const shown = () => chat.rows.map(({ message }) => message.paragraph?.[0]?.c)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  fakeHost()
  logInAs()
  said = 0
  room = startState(new FakeLiveRoom(fakePage(), [noticesLayer]))
  chat = startState(new RoomChatListState(room, room))
})
afterEach(() => {
  room.end()
  vi.useRealTimers()
})

it('shows a burst at once, and a chat without a pause goes on', () => {
  const redraws = vi.fn()
  let last = chat.rows
  for (let time = 0; time < 3000; time += 5) {
    say(1)
    vi.advanceTimersByTime(5)
    if (chat.rows !== last) redraws()
    last = chat.rows
    // The newest line is never further away than one redraw.
    if (time > 300) expect(said - Number(shown().at(-1))).toBeLessThanOrEqual(60)
  }
  expect(redraws).toHaveBeenCalledTimes(10)
  expect(chat.rows.length).toBeLessThan(20)
})

it('keeps the newest lines of many, and drops those with nothing to read', () => {
  say(200)
  expect(chat.items).toHaveLength(200)
  say(1)
  expect(chat.items.map(({ message }) => message.paragraph?.[0]?.c)).toEqual(
    Array.from({ length: 80 }, (_, place) => `${place + 122}`),
  )
  for (const item of [{ tp: 'new_kind' }, { tp: 'pub', paragraph: [] }]) chat.addItem(read(item))
  expect(chat.items).toHaveLength(80)
})

it('leaves the lines alone while the viewer reads, counts the new ones, and goes back by itself', () => {
  say(40)
  vi.advanceTimersByTime(300)
  chat.handleScroll(60, 100)
  expect(shown().at(0)).toBe('12')
  const before = shown()
  // So many that those on the list are trimmed away meanwhile.
  say(250)
  vi.advanceTimersByTime(300)
  expect(shown()).toEqual(before)
  expect(chat.newMessageCount).toBe(250)
  vi.advanceTimersByTime(4000)
  chat.handleScroll(80, 100)
  vi.advanceTimersByTime(4000)
  expect(shown().at(-1)).toBe('40')
  vi.advanceTimersByTime(1000)
  expect([shown().at(-1), chat.newMessageCount]).toEqual(['290', 0])

  chat.handleScroll(60, 500)
  say(1)
  vi.advanceTimersByTime(300)
  expect(chat.newMessageCount).toBe(1)
  chat.handleScroll(0, 560)
  expect([shown().at(-1), chat.newMessageCount]).toEqual(['291', 0])

  // A touch stops the chat for a moment only.
  chat.handleScroll(12, 500)
  say(1)
  vi.advanceTimersByTime(500)
  expect([shown().at(-1), chat.newMessageCount]).toEqual(['291', 0])
  vi.advanceTimersByTime(500)
  expect(shown().at(-1)).toBe('292')

  // Whoever writes wants to see it.
  chat.handleScroll(60, 500)
  chat.handleAnswer(0, null)
  say(1)
  vi.advanceTimersByTime(300)
  expect(shown().at(-1)).toBe('293')
})

it('tells of a mention for some seconds and finds its line', () => {
  say(1)
  const mention = (id: number) => line(`to ${id}`, { typ: 6, user: { id } })
  chat.addItem(mention(5))
  expect(chat.mentionHintShown).toBe(false)
  chat.addItem(mention(room.ownUid))
  say(60)
  vi.advanceTimersByTime(3000)
  expect([chat.mentionHintShown, shown().includes('to 1001')]).toEqual([true, false])
  chat.openMention()
  expect([chat.mentionHintShown, shown().includes('to 1001')]).toEqual([false, true])
  expect(chat.soughtLine?.message.paragraph?.[0]?.c).toBe('to 1001')

  chat.addItem(mention(room.ownUid))
  vi.advanceTimersByTime(3000)
  chat.addItem(mention(room.ownUid))
  vi.advanceTimersByTime(3000)
  expect(chat.mentionHintShown).toBe(true)
  vi.advanceTimersByTime(1000)
  expect(chat.mentionHintShown).toBe(false)
})

it.each([
  ['accepted', 0, 0, 0, undefined],
  ['muted', 2000, 1, 0, undefined],
  ['too few diamonds', 4004, 0, 1, 'recharge'],
  ['waiting for a check', 2001, 0, 0, 'securityCheck'],
  ['refused with a reason', 1, 0, 1, undefined],
])('answers a line that was %s', (_, error, muted, toasts, sheet) => {
  fakePages('recharge', 'securityCheck')
  const told = vi.spyOn(room.layer(NoticesState) as NoticesState, 'showMutedNotice')
  chat.handleAnswer(error, '说点什么吧', BarrageType.rocketBarrage)
  // It was paid.
  expect(usersOwn(Wallet).load.busy).toBe(!error)
  expect([told.mock.calls.length, room.context.navigator.overlays.length]).toEqual([muted, toasts])
  const opened = room.context.navigator.stack.slice(1).map(({ name }) => name)
  expect(opened.filter(Boolean)).toEqual(sheet ? [sheet] : [])
})

it.each([
  ['a close friend to the private album', 1, false, 'privateAlbum'],
  ['another viewer to what it takes', 0, false, 'honeyFriendOffer'],
  ['to the album while nobody knows', null, false, 'privateAlbum'],
  ['nobody who has gone on meanwhile', 1, true, 'privateChat'],
])('leads %s', async (_, status, goesOn, page) => {
  fakePages('privateAlbum', 'honeyFriendOffer', 'privateChat')
  const relation = status !== null && { dm_error: 0, data: [{ uid: 1001, status }] }
  fakeHost(fakeServices({ BUSI_PVTFRIEND_RELATION: relation }))
  const opened = chat.openPrivateAlbum()
  if (goesOn) AppRouter.openPage(room.context, 'privateChat', { peer: fakeUser() })
  await vi.advanceTimersByTimeAsync(10)
  await opened
  expect(room.context.navigator.stack.slice(1).map(({ name }) => name)).toEqual([page])
})
