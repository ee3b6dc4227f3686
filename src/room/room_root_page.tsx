import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { AppEventBus } from '../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../base/events'
import type { RoomInfo } from '../models/room_info'
import { PageScope, usePageState } from '../platform/pages/page_views'
import { Pager } from '../ui/pagers/pager'
import { RoomAction, type RoomActionOptions } from './room_action'
import { RoomPage } from './room_page'
import styles from './room_root_page.module.css'

export interface RoomRootPageProps {
  /** The rooms to page through; none for a single room. */
  rooms: RoomInfo[] | null
  /** The one to begin with. */
  room: RoomInfo
  /** Where the user came from, for the statistics. */
  source: string
  /** True when leaving a room leads back to the home page, false when to the page below. */
  pageFlag: boolean
}

/** The live rooms, one below the other. */
export const RoomRootPage = observer(function RoomRootPage(props: RoomRootPageProps) {
  const { rooms, room, source, pageFlag } = props
  const [options] = useState<RoomActionOptions>({ rooms, room, source })
  const action = usePageState(parent => {
    const state = new RoomAction(parent, options)
    if (source === 'discovery') state.own(() => AppEventBus.fire(new DiscoveryVisibleEvent(true)))
    return state
  })
  return (
    <div className={styles.rooms}>
      <div className={styles.ground} data-ground />
      <PageScope of={action}>
        <Pager
          axis="y"
          controller={action.pager}
          count={action.pageCount}
          takesKeys
          label="直播间"
          renderPage={index => <RoomPage action={action} index={index} pageFlag={pageFlag} />}
        />
      </PageScope>
    </div>
  )
})
