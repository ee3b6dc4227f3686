import { createElement } from 'react'
import { lazyView } from '../../platform/lazy_view'
import { loadForSheet, showSheet } from '../../ui/dialogs/sheet'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'

const BeautySheet = lazyView(async () => (await import('./beauty_sheet')).BeautySheet)

/** What lies over the picture comes back when the sheet has slid away. */
const RETURN = 200

/** Opens the sheet below the picture, and hides what lies over it meanwhile. */
export async function openBeautySheet(room: BroadcasterLivePageState): Promise<void> {
  if (!(await loadForSheet(BeautySheet, room.context))) return
  const sheet = showSheet(room.context, () => createElement(BeautySheet, { sender: room.sender }), {
    barrierColor: 'transparent',
  })
  if (!sheet) return
  room.overlayHidden = true
  await sheet.closed
  room.after(RETURN, () => {
    room.overlayHidden = false
  })
}
