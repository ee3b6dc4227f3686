import { expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { enterFakeRoom } from '../../testing/fake_room'
import { BarrageType } from './barrage_type'
import { type ChatEntryState, chatEntryLayer, chatLayer } from './chat_layers'

it('opens the input for a tapped name, and closes it with its room', async () => {
  vi.useFakeTimers()
  const { room, leave } = await enterFakeRoom(chatEntryLayer)
  const { navigator, route } = room.context
  AppEventBus.fire(new SelectItemChatEvent('阿澈', 42))
  await vi.advanceTimersByTimeAsync(0)
  expect(navigator.top).not.toBe(route)
  room.onLiveEnded()
  expect(navigator.top).toBe(route)
  leave()
  vi.useRealTimers()
})

it.each([
  ['and the room answers it', true, true],
  ['and the room says nothing', false, false],
])('a paid line whose host call fails, %s, counts as sent: %s', async (_, answers, isSent) => {
  vi.useFakeTimers()
  const { host, layer, leave } = await enterFakeRoom<ChatEntryState>(chatEntryLayer, {}, chatLayer)
  const answer = () => host.call('kadu.room.link.bridge', 'onMessage', { b: { ev: 'c.ch' } })
  host.answer({ 'kadu.room.link.bridge': { sendMessage: () => Promise.reject(new Error('lost')) } })
  const sending = layer.sender.sendChat({ text: '晚上好', type: BarrageType.rocketBarrage, liveId: 'live1' })
  if (answers) setTimeout(answer, 500)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await sending).toBe(isSent)
  leave()
  vi.useRealTimers()
})
