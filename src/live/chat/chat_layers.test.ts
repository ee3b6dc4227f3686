import { expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { pageRoute } from '../../platform/pages/route'
import { usersOwn } from '../../platform/shared'
import { enterFakeRoom } from '../../testing/fake_room'
import { BarrageType } from './barrage_type'
import { ChatInputMemory } from './chat_input_memory'
import type { ChatInputOptions } from './chat_input_state'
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
  ['comes back into the input', false],
  ['waits there while the viewer is elsewhere', true],
])('a line that did not get out %s', async (_, isElsewhere) => {
  vi.useFakeTimers()
  const { host, room, layer, leave } = await enterFakeRoom<ChatEntryState>(chatEntryLayer, {}, chatLayer)
  const { navigator } = room.context
  host.answer({ 'kadu.room.link.bridge': { sendMessage: () => Promise.reject(new Error('lost')) } })
  layer.openInput()
  const input = navigator.top?.options.build(navigator.top) as { props: ChatInputOptions }
  navigator.top?.close()
  input.props.onSend({ text: '晚上好', type: BarrageType.rocketBarrage, liveId: 'live1' })
  if (isElsewhere) navigator.push(pageRoute({ name: 'chat', build: () => null }))
  await vi.advanceTimersByTimeAsync(3000)
  expect([layer.inputOpen, navigator.top?.name]).toEqual(isElsewhere ? [false, 'chat'] : [true, undefined])
  expect(usersOwn(ChatInputMemory).unsentIn('live1').text).toBe('晚上好')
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
