import { expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { enterFakeRoom } from '../../testing/fake_room'
import { chatEntryLayer } from './chat_layers'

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
