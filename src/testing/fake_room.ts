import { vi } from 'vitest'
import type { Shelf } from '../live/live_room'
import { newRecord } from '../models/record'
import { RoomInfo } from '../models/room_info'
import type { PageState } from '../platform/pages/page_state'
import { RoomAction } from '../room/room_action'
import { RoomPageState } from '../room/room_page_state'
import { type FakeHost, fakeHost, fakeServices } from './fake_host'
import { fakePage } from './fake_page'
import { fakeUser, logInAs } from './fake_user'
import { resetApp } from './reset_app'

export interface FakeRoom<S extends PageState> {
  host: FakeHost
  room: RoomPageState
  layer: S
  /** The room's messages bring these items. */
  say(...items: object[]): Promise<unknown>
  /** The parameters of the messages of this kind that the client sent to the room. */
  sent(kind: string): unknown[]
  leave(): void
}

/** Enters the room "live1" of user 1 with one layer over it, and those that it works with. Needs fake timers. */
export async function enterFakeRoom<S extends PageState>(
  layer: Shelf[number],
  services: Parameters<typeof fakeServices>[0] = {},
  ...others: Shelf
): Promise<FakeRoom<S>> {
  resetApp()
  logInAs()
  const host = fakeHost({
    ...fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 1 }, ...services }),
    // A host may count from 0.
    'kadu/stream_plugin': { createPuller: { id: 0 } },
  })
  const info = newRecord(RoomInfo, { room_id: 'live1', userInfo: fakeUser({ id: 1, nick: '晚风小鹿' }) })
  const action = new RoomAction(fakePage('/roomPage'), { rooms: null, room: info, source: 'live_feed' })
  action.begin()
  const room = new RoomPageState(action, { index: 0, pageFlag: true, layers: [layer, ...others] })
  room.begin()
  await vi.advanceTimersByTimeAsync(300)
  return {
    host,
    room,
    layer: room.layers[0]?.state as unknown as S,
    say: (...items) => host.call('kadu.room.link.bridge', 'onMessage', { b: { ev: 's.m' }, ms: items }),
    sent: kind =>
      (host.argsOf('sendMessage') as { tp: string; params: unknown }[])
        .filter(({ tp }) => tp === kind)
        .map(({ params }) => params),
    leave: () => action.end(),
  }
}
