import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent } from '../../base/events'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { FakeLiveRoom } from '../../testing/fake_live_room'
import { fakePage, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { BarrageType } from './barrage_type'
import { type ChatInputOptions, ChatInputState } from './chat_input_state'
import { ChatSender, type SentLine } from './chat_sender'

const chat_type_list = [
  { id: 0, comment: '说点好听的', comment_limit: 400, name: '公聊消息' },
  { id: 1, comment: null, comment_limit: 15, name: '火箭弹幕' },
]
const services = {
  ROOM_CONFIG_GET: { dm_error: 0, data: '{"quick_chat_phrase":["晚上好","666"]}' },
  KADU_ROOM_CHAT_TYPE_LIST: { dm_error: 0, chat_type_list },
  BUSI_PVTFRIEND_RELATION: { dm_error: 0, data: [{ uid: 1001, status: 1 }] },
}
const boundTo = (rules: object | null, bind = false) => ({
  USER_PHONE_IS_BIND: { dm_error: bind ? 0 : 2013, bind, verify_phone_bind: rules },
})

let host: FakeHost
let room: FakeLiveRoom
let sender: ChatSender
const onFriendsOnly = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost(fakeServices({ ...services, ...boundTo(null) }))
  room = startState(new FakeLiveRoom(fakePage(), []))
  sender = startState(new ChatSender(room, room))
})
afterEach(() => {
  room.end()
  vi.useRealTimers()
})

const settle = () => vi.advanceTimersByTimeAsync(50)
const line = (text: string, others: Partial<SentLine> = {}): SentLine => ({
  text,
  type: BarrageType.publicChat,
  liveId: room.liveId,
  ...others,
})
const sent = () => host.argsOf('sendMessage').map(args => (args as { params: object }).params)

/** The input as its opener shows it, with what the services answer. */
async function open(mention?: ChatInputOptions['mention']): Promise<ChatInputState> {
  const onSend: ChatInputOptions['onSend'] = sent => void sender.sendChat(sent)
  const input = startState(new ChatInputState(fakePage(), { room, mention, onSend, onFriendsOnly }))
  await settle()
  return input
}

describe('what reaches the room', () => {
  const mention = { nick: '阿澈', uid: 42 }
  const rules = { public_chat: 0, rocket_barrage: 1, private_friend: 0 }
  type Case = [string, BarrageType, object, object | null]
  it.each<Case>([
    ['public chat', 0, {}, { c: '你好', gift_barrage_type: 0 }],
    ['a rocket', 1, {}, { c: '你好', gift_barrage_type: 1 }],
    ['a close friend', 2, {}, { c: '你好', gift_barrage_type: 2 }],
    ['the speaker', 3, {}, { c: '你好', gift_barrage_type: 3 }],
    ['a kind that needs a phone', 0, boundTo(rules), null],
    ['a kind that needs a phone, with one', 0, boundTo(rules, true), { c: '你好', gift_barrage_type: 0 }],
    ['a kind that needs none', 1, boundTo(rules), { c: '你好', gift_barrage_type: 1 }],
    ['a kind without a rule', 3, boundTo(rules), { c: '你好', gift_barrage_type: 3 }],
    ['no answer about phones', 0, { USER_PHONE_IS_BIND: null }, { c: '你好', gift_barrage_type: 0 }],
  ])('%s', async (_, type, answers, params) => {
    host.answer(fakeServices({ ...services, ...boundTo(null), ...answers }))
    const input = await open()
    input.select(type)
    input.changeText('你好')
    input.send()
    expect(input.context.mounted).toBe(false)
    await settle()
    expect(sent()).toEqual(params ? [{ liveid: 'live7', ...params }] : [])
    expect(room.context.navigator.stack).toHaveLength(1)
  })

  it('keeps a line that needs a phone, and lets it go when there is one', async () => {
    host.answer(fakeServices(boundTo(rules)))
    const say = () => sender.sendChat(line('你好'))
    await say()
    expect(sent()).toEqual([])
    expect((await open()).text).toBe('你好')
    await vi.advanceTimersByTimeAsync(100)
    expect(room.context.navigator.stack).toHaveLength(2)
    AppEventBus.fire(new PhoneBoundEvent('13800138000'))
    await settle()
    await say()
    expect(sent()).toMatchObject([{ c: '你好' }])
  })

  it('takes a phone that was bound meanwhile for bound, whatever a late answer says', async () => {
    const late = () => new Promise(done => setTimeout(done, 5000, boundTo(rules).USER_PHONE_IS_BIND))
    host.answer(fakeServices({ USER_PHONE_IS_BIND: late }))
    void sender.sendChat(line('一'))
    await vi.advanceTimersByTimeAsync(4000)
    AppEventBus.fire(new PhoneBoundEvent('13800138000'))
    await vi.advanceTimersByTimeAsync(2000)
    await sender.sendChat(line('二'))
    expect(sent()).toMatchObject([{ c: '一' }, { c: '二' }])
  })

  it('in their own live, broadcasters need a phone only to answer somebody', async () => {
    host.answer(fakeServices(boundTo(rules)))
    room.isOwn = true
    await sender.sendChat(line('大家好'))
    await sender.sendChat(line('@阿澈 你好', { mention }))
    expect(sent()).toMatchObject([{ c: '大家好' }])
  })

  type MentionCase = [string, (input: ChatInputState) => void, string, number | undefined]
  it.each<MentionCase>([
    ['after it', input => input.changeText('@阿澈 你好'), '@阿澈 你好', 42],
    ['by a phrase', input => input.sendPhrase('666'), '@阿澈  666', 42],
    ['without it after one backspace', erase, '你好', undefined],
  ])('a mention: text %s', async (_, write, c, to) => {
    const input = await open(mention)
    expect(input.text).toBe('@阿澈 ')
    write(input)
    input.send()
    await settle()
    expect(sent()).toEqual([{ liveid: 'live7', c, gift_barrage_type: 0, ...(to && { to }) }])
  })

  it('a mention that was left unsent still reaches whom it names', async () => {
    const first = await open(mention)
    first.changeText('@阿澈 你好')
    first.close()
    const second = await open()
    second.send()
    await settle()
    expect(sent()).toMatchObject([{ c: '@阿澈 你好', to: 42 }])
    const third = await open()
    third.changeText('大家好')
    third.close()
    const fourth = await open()
    fourth.send()
    await settle()
    expect(sent()[1]).not.toHaveProperty('to')
  })

  it('a mention stays with its text when another name is tapped, but not in another room', async () => {
    const leave = async (text: string, to: ChatInputOptions['mention']) => {
      const input = await open(to)
      if (text) input.changeText(text)
      input.close()
    }
    await leave('@阿澈 你好', mention)
    await leave('', { nick: '小鹿', uid: 7 })
    const second = await open()
    second.send()
    await leave('@阿澈 在吗', mention)
    room.liveId = 'live8'
    const elsewhere = await open()
    elsewhere.send()
    await settle()
    expect(sent()).toEqual([
      { liveid: 'live7', c: '@阿澈 你好', gift_barrage_type: 0, to: 42 },
      { liveid: 'live8', c: '@阿澈 在吗', gift_barrage_type: 0 },
    ])
  })

  function erase(input: ChatInputState) {
    input.changeText('@阿澈')
    expect(input.text).toBe('')
    input.changeText('你好')
  }

  it('keeps the order of lines, asks about phones once, and sends nothing to a room that was left', async () => {
    for (const text of ['一', '二']) void sender.sendChat(line(text))
    await settle()
    void sender.sendChat(line('三'))
    sender.end()
    await settle()
    expect(sent()).toMatchObject([{ c: '一' }, { c: '二' }])
    expect(host.paramsOf('USER_PHONE_IS_BIND')).toHaveLength(1)
  })
})

it('keeps the unsent text when a phrase goes out, and the kind for the same room', async () => {
  const first = await open()
  expect([first.placeholder, first.quickPhrases]).toEqual(['说点好听的', ['晚上好', '666']])
  first.phrases = ['666']
  expect(first.quickPhrases).toEqual([])
  first.changeText('写到一半')
  first.select(BarrageType.rocketBarrage)
  expect([first.placeholder, first.quickPhrases, first.maxLength]).toEqual(['和大家说点什么', [], 15])
  first.sendPhrase('666')
  // A tap that comes while the input goes.
  first.send()
  const again = await open()
  expect([again.text, again.selected]).toEqual(['写到一半', BarrageType.rocketBarrage])
  room.liveId = 'live8'
  const elsewhere = await open()
  expect([elsewhere.text, elsewhere.selected]).toEqual(['写到一半', BarrageType.publicChat])
})

it.each([
  ['first', [1, 0], ['一']],
  ['second', [0, 1], ['二']],
  ['each', [1, 1], ['一', '二']],
])('gives back what the room refuses: %s of two lines', async (_, errors, back) => {
  for (const text of ['一', '二']) void sender.sendChat(line(text))
  await settle()
  for (const error of errors) sender.takeAnswer(error)
  for (const text of back) {
    const input = await open()
    expect(input.text).toBe(text)
    input.send()
  }
  expect((await open()).text).toBe('')
})

it('gives back the newest line where a room answers only what it refuses, and none that was sent long ago', async () => {
  void sender.sendChat(line('一', { type: BarrageType.bigSpeaker }))
  await vi.advanceTimersByTimeAsync(1500)
  void sender.sendChat(line('二'))
  await settle()
  expect(sender.takeAnswer(1)?.text).toBe('二')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sender.takeAnswer(1)).toBeUndefined()
})

it('gives back a line with which the host fails late', async () => {
  const fails = () => new Promise((_, reject) => setTimeout(() => reject(new Error('no connection')), 15_000))
  host.answer({ 'kadu.room.link.bridge': { sendMessage: fails } })
  const isTaken = sender.sendChat(line('一'))
  await vi.advanceTimersByTimeAsync(15_000)
  expect([await isTaken, (await open()).text]).toEqual([false, '一'])
})

it('does not wait long for rules, and keeps what nobody could send before the room was left', async () => {
  host.answer(fakeServices({ ...services, USER_PHONE_IS_BIND: () => new Promise(() => {}) }))
  void sender.sendChat(line('一'))
  await vi.advanceTimersByTimeAsync(4000)
  void sender.sendChat(line('二'))
  await settle()
  expect(sent()).toMatchObject([{ c: '一' }, { c: '二' }])
  sender = startState(new ChatSender(room, room))
  void sender.sendChat(line('三'))
  sender.end()
  await vi.advanceTimersByTimeAsync(4000)
  expect([sent().length, (await open()).text]).toEqual([2, '三'])
})

it('counts what a paid message holds, also beyond its limit', async () => {
  const input = await open()
  input.changeText('一'.repeat(20))
  expect(input.counter).toBe('')
  input.select(BarrageType.bigSpeaker)
  expect([input.text.length, input.counter]).toEqual([20, '20/20'])
  input.changeText('喂')
  expect(input.counter).toBe('1/15')
})

it('lets only close friends choose their kind', async () => {
  host.answer(
    fakeServices({ ...services, BUSI_PVTFRIEND_RELATION: { dm_error: 0, data: [{ uid: 1001, status: 2 }] } }),
  )
  const stranger = await open()
  stranger.changeText('你好')
  stranger.select(BarrageType.honeyBarrage)
  expect([stranger.selected, stranger.context.mounted]).toEqual([BarrageType.publicChat, false])
  expect(onFriendsOnly).toHaveBeenCalledTimes(1)
  expect((await open()).text).toBe('你好')
  room.host = fakeUser()
  expect((await open()).types).toEqual([0, 1, 3])
})

it('closes by the send key on an empty text, not by the button', async () => {
  const input = await open()
  input.send()
  expect(input.context.mounted).toBe(true)
  input.submit()
  expect(input.context.mounted).toBe(false)
  expect(sent()).toEqual([])
})
