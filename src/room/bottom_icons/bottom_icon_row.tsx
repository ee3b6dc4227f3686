import { when } from 'mobx'
import type { ReactNode } from 'react'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { PlayActivityButton } from '../../live/activities/play_activity_button'
import { GivingState, PlayState } from '../../live/doors'
import { LayerState, layer } from '../../live/layer'
import { MessageButton } from '../../live/messages/message_button'
import { REQUEST_FAILED } from '../../net/service_reply'
import { IconButton } from '../../ui/controls/icon_button'
import { showToast } from '../../ui/dialogs/toast'
import styles from './bottom_icon_row.module.css'

interface RoomBottomIconRowProps {
  onClose: () => void
  /** What there is beside the way out once the room has been entered. */
  children?: ReactNode
}

/** What leads out of the room or over it, at its lower right. */
export function RoomBottomIconRow({ onClose, children }: RoomBottomIconRowProps) {
  return (
    <div className={styles.row}>
      {children}
      <IconButton icon="room_close_icon" size={38} label="离开直播间" onTap={onClose} />
    </div>
  )
}

const PATIENCE = 5000

class BottomIconsState extends LayerState {
  readonly openGifts = this.once(async wait => {
    const { liveId: live_id, hostUid: live_uid } = this.room
    AnalyticsTracker.trackClick({ eid: 'gift_box', live_id, live_uid, enter: 'live' })
    await wait((await wait(this.#find(GivingState)))?.open())
  })
  readonly openPlays = this.once(async wait => wait((await wait(this.#find(PlayState)))?.openPlaySheet()))

  /** A finger may be faster than the layers that come after the picture. None when a link, say, has opened meanwhile. */
  async #find<S>(type: abstract new (...args: never[]) => S): Promise<S | null> {
    const isStillHere = this.context.markPlace()
    const find = () => this.room.layer(type)
    const hasCome = when(() => find() !== null, { timeout: PATIENCE })
    await hasCome.catch(() => this.alive && showToast(REQUEST_FAILED, this.context))
    return (await isStillHere()) ? find() : null
  }
}

export const bottomIconsLayer = layer(BottomIconsState, {
  overlay: ({ state: { room, openGifts, openPlays } }) => (
    <RoomBottomIconRow onClose={() => room.leavePage()}>
      <IconButton icon="room_gift_icon" size={38} label="礼物" onTap={openGifts} />
      <PlayActivityButton hasNew={room.layer(PlayState)?.hasNew ?? false} onTap={openPlays} />
      <MessageButton icon="room_chat_icon" size={38} />
    </RoomBottomIconRow>
  ),
})
