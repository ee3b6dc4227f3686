import { AppRouter } from '../../app/router/app_router'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { Icon } from '../../ui/pictures/icon'
import type { LiveRoom } from '../live_room'
import styles from './board_entry.module.css'

export function BoardEntry({ room }: { room: LiveRoom }) {
  return (
    <button type="button" className={styles.entry} data-reach onClick={() => openBoard(room)}>
      <Icon name="live_rank" size={14} />
      榜单
    </button>
  )
}

function openBoard({ context, hostUid, liveId }: LiveRoom): void {
  if (!hostUid) return
  AnalyticsTracker.trackClick({ eid: 'live_board_click', live_id: liveId, live_uid: hostUid })
  AppRouter.openPage(context, 'liveBoard', { anchorUid: hostUid, liveId })
}
