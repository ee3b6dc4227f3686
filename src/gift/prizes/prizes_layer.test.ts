import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dialogRoute, pageRoute } from '../../platform/pages/route'
import { FakeLiveRoom } from '../../testing/fake_live_room'
import { fakePage } from '../../testing/fake_page'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { fakeUser } from '../../testing/fake_user'
import { PrizesState, prizesLayer } from './prizes_layer'

let fake: FakeRoom<PrizesState>
const dialogs = () => fake.room.context.navigator.stack.length - 1
const news = (sender: object) => ({ tp: 'popup', liveid: 'live2', sender, receiver: { id: 5 } })

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(prizesLayer)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('shows one after the other and interrupts nothing; news goes by itself, a reward waits', async () => {
  const { context, ownUid } = fake.room
  const other = context.openOver(dialogRoute({ build: () => null }))
  await fake.say(news({ id: 4 }), { tp: 'prize_pop', sender: { id: ownUid } })
  expect(dialogs()).toBe(1)
  other?.close()
  expect(dialogs()).toBe(1)
  const first = context.navigator.top
  await vi.advanceTimersByTimeAsync(8000)
  expect([first?.alive, dialogs()]).toEqual([false, 1])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(dialogs()).toBe(1)
  const reward = context.navigator.top
  // They are told of as "您", though the platform names them.
  expect(reward?.options.build(reward)).toMatchObject({ props: { reward: { sender: null } } })
  reward?.close()
  expect(dialogs()).toBe(0)
})

it('tells only the newest news, and nobody of their own luck', async () => {
  const { context, ownUid } = fake.room
  await fake.say(news({ id: ownUid }))
  expect(dialogs()).toBe(0)
  await fake.say(
    ...Array.from({ length: 8 }, (_, id) => news({ id })),
    { tp: 'prize_pop' },
    { tp: 'prize_pop', sender: 4 },
  )
  await vi.advanceTimersByTimeAsync(8000)
  // The user's own prizes wait for a tap, and the live is left alone before the next news.
  let shown = 0
  for (; dialogs() > 0; shown++) context.navigator.top?.close()
  expect(shown).toBe(2)
  await vi.advanceTimersByTimeAsync(25_000)
  await fake.say(news({ id: 8 }), news({ id: 9 }))
  expect(dialogs()).toBe(0)
  await vi.advanceTimersByTimeAsync(5000)
  expect(dialogs()).toBe(1)
})

it("tells a broadcaster only the newest of their viewers' prizes, with a rest between", async () => {
  const room = new FakeLiveRoom(fakePage('live'), [prizesLayer])
  room.isOwn = true
  room.begin()
  const { navigator, route } = room.context
  const prizes = room.layer(PrizesState)
  const win = () => prizes?.showReward({ gift_name: '幸运星', reward: 1, sender: fakeUser({ id: 4 }) })
  for (let times = 0; times < 200; times++) win()
  expect(navigator.stack).toHaveLength(2)
  navigator.top?.close()
  await vi.advanceTimersByTimeAsync(9000)
  expect(navigator.top).toBe(route)
  await vi.advanceTimersByTimeAsync(1000)
  expect(navigator.stack).toHaveLength(2)
  navigator.top?.close()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(navigator.top).toBe(route)
  room.end()
})

it('tells news to whoever comes back to the room soon, and old news to nobody', async () => {
  const { context } = fake.room
  const shownAfter = async (away: number) => {
    const page = context.navigator.push(pageRoute({ build: () => null }))
    await fake.say(news({ id: 4 }))
    await vi.advanceTimersByTimeAsync(away)
    page.close()
    return dialogs()
  }
  expect(await shownAfter(12_000)).toBe(0)
  expect(await shownAfter(5000)).toBe(1)
})

it('takes its dialogs along when the room is left', async () => {
  await fake.say({ tp: 'prize_pop', gift_name: '幸运星', reward: 25_000 }, news({ id: 4 }))
  expect(dialogs()).toBe(1)
  fake.room.suspend()
  expect(dialogs()).toBe(0)
})
