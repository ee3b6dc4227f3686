import { AppRouter } from '../../app/router/app_router'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { dialogRoute, type Route } from '../../platform/pages/route'
import { Button } from '../../ui/controls/button'
import { IconButton } from '../../ui/controls/icon_button'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LiveRoom } from '../live_room'
import styles from './honey_friend_barrage_dialog.module.css'

/** Tells a viewer that this way to speak is the broadcaster's close friends' own, and leads to becoming one. */
export function showHoneyFriendBarrageDialog(room: LiveRoom): Route | null {
  return room.context.openOver(
    dialogRoute({ build: route => <HoneyFriendBarrageDialog room={room} route={route} /> }),
  )
}

function HoneyFriendBarrageDialog({ room, route }: { room: LiveRoom; route: Route }) {
  const open = () => {
    if (!route.alive) return
    route.close()
    trackHoneyFriendOpenClick(room)
    AppRouter.openPage(room.context, 'honeyFriendPurchase', { anchorUid: room.hostUid })
  }
  return (
    <section className={styles.dialog} aria-label="蜜友弹幕">
      <img src={localImageUrl('barrage_honey_dialog_bg', 'jpg')} alt="" className={styles.picture} />
      <IconButton
        className={styles.close}
        icon="close_icon"
        size={22.5}
        label="关闭"
        onTap={() => route.close()}
      />
      <p className={styles.promise}>蜜友专属，另有海量私房照！</p>
      <p className={styles.more}>酷炫弹幕，直播间最靓的仔距你只有一步</p>
      <Button className={styles.open} onTap={open}>
        开通蜜友
      </Button>
    </section>
  )
}

function trackHoneyFriendOpenClick({ liveId, hostUid }: LiveRoom): void {
  AnalyticsTracker.trackClick({ eid: 'opening_vadaz_click', live_id: liveId, live_uid: hostUid })
}
