import { createElement } from 'react'
import { lazyView } from '../../platform/pages/lazy_view'
import { usersOwn } from '../../platform/shared'
import { loadForSheet, showSheet } from '../../ui/dialogs/sheet'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import { BeautyController } from './beauty_controller'

const BeautySheet = lazyView(async () => (await import('./beauty_sheet')).BeautySheet)

/** When what lies over the picture comes back, after the sheet has begun to slide away. */
const RETURN = { preview: 100, live: 300 }

/** Opens the sheet below the picture, and hides what lies over it meanwhile. */
export async function openBeautySheet(room: BroadcasterLivePageState): Promise<void> {
  const [isReady] = await Promise.all([
    loadForSheet(BeautySheet, room.context),
    usersOwn(BeautyController).load(),
  ])
  // Two taps may have waited side by side.
  if (!isReady || room.overlayHidden) return
  const sheet = showSheet(room.context, () => createElement(BeautySheet, { sender: room.sender }), {
    barrierColor: 'transparent',
  })
  if (!sheet) return
  room.overlayHidden = true
  await sheet.closed
  room.after(room.phase === 'preview' ? RETURN.preview : RETURN.live, () => {
    room.overlayHidden = false
  })
}
