import { renderToStaticMarkup } from 'react-dom/server'
import { expect, it } from 'vitest'
import type { RoomBroadcastMessage } from '../room_messages'
import { BroadcastBanner } from './broadcast_banner'

it.each([
  [['#f00'], '#f00, #f00'],
  [['#f00', '#00f'], '#f00, #00f'],
  [['#f00', '#0f0', '#00f'], '#f00, #0f0, #00f'],
])('is coloured from end to end with %j', (gradients, stops) => {
  const message = { sty: 1, cont: [{ typ: 1, c: '恭喜' }], gradients } as unknown as RoomBroadcastMessage
  const banner = renderToStaticMarkup(<BroadcastBanner message={message} leaving={false} button={null} />)
  expect(banner).toContain(`linear-gradient(90deg, ${stops})`)
})
