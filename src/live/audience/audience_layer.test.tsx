// @vitest-environment jsdom
import { act, type FunctionComponent } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { enterFakeRoom } from '../../testing/fake_room'
import { audienceLayer } from './audience_layer'
import type { RoomAudienceState } from './audience_state'

it.each([
  ['somebody is there twice', [5, 7, 8, 7]],
  ['two have no id', [5, 0, 8, 0]],
])('shows as many as there are, however their order changes, when %s', async (_, ids) => {
  vi.useFakeTimers()
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const ask = () => {
    ids.push(ids.shift() ?? 0)
    return { dm_error: 0, list: ids.map(id => ({ gold_num: 5, users: { id } })) }
  }
  const { layer, leave } = await enterFakeRoom<RoomAudienceState>(audienceLayer, { ROOM_LIVE_STATISTIC: ask })
  const Row = audienceLayer.views.overlay as FunctionComponent<{ state: RoomAudienceState }>
  const place = document.createElement('div')
  const root = createRoot(place)
  await act(async () => root.render(<Row state={layer} />))
  await act(async () => void (await vi.advanceTimersByTimeAsync(60_000)))
  expect(place.querySelectorAll('li')).toHaveLength(ids.length)
  leave()
  vi.useRealTimers()
})
