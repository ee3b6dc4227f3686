import { observer } from 'mobx-react-lite'
import { useMemo } from 'react'
import type { PopupEntry } from '../../net/live/popup_entry_reply'
import { usePageState } from '../../platform/pages/page_views'
import { BannerCarousel } from '../../ui/pagers/banner_carousel'
import { ChatState } from '../chat/chat_layers'
import { freeBelowVideos } from '../distances'
import { GivingState, PanelsState } from '../doors'
import type { LiveRoom } from '../live_room'
import styles from './room_activity_banner.module.css'
import { RoomActivityBannerState } from './room_activity_banner_state'

interface RoomActivityBannerProps {
  room: LiveRoom
  entries: readonly PopupEntry[]
}

/** Small pictures at the edge of the live, one at a time, each of which leads to an activity. */
export const RoomActivityBanner = observer(function RoomActivityBanner(props: RoomActivityBannerProps) {
  const { room, entries } = props
  const state = usePageState(parent => new RoomActivityBannerState(parent, room))
  const { shown, banners, onShow } = useMemo(() => {
    const shown = state.shownOf(entries)
    const tell = (place: number) => shown[place] && state.trackShown(shown[place])
    return { shown, banners: shown.map(({ img }) => ({ image: img })), onShow: tell }
  }, [state, entries])
  if (shown.length === 0) return null
  const isCovered =
    room.layer(GivingState)?.offersAgain ||
    room.layer(ChatState)?.raised ||
    room.layer(PanelsState)?.coversChat
  return (
    // Two pictures leave it no place beside a face.
    <div
      className={styles.place}
      data-own={(room.isOwn && !room.sharesScreen) || undefined}
      data-covered={isCovered || undefined}
      style={room.sharesScreen ? { maxHeight: freeBelowVideos(room.isOwn) - 4 } : undefined}
    >
      <BannerCarousel
        banners={banners}
        onTap={(_, place) => shown[place] && state.openEntry(shown[place])}
        onShow={onShow}
        position="room"
      />
    </div>
  )
})
