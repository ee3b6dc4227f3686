import { useState } from 'react'
import type { RoomRootPageProps } from '../app/router/route_table'
import { AppEventBus } from '../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../base/events'
import { PageScope, usePageState } from '../platform/page_views'
import { Pager } from '../ui/pagers/pager'
import { RoomAction, type RoomActionOptions } from './room_action'
import { RoomPage } from './room_page'
import styles from './room_root_page.module.css'

/** Enough that nobody comes to the end. */
const PAGES = 10_000

/** The live rooms, one below the other. */
export function RoomRootPage({ rooms, room, source, pageFlag }: RoomRootPageProps) {
  const [options] = useState<RoomActionOptions>({ rooms, room, source })
  const action = usePageState(parent => {
    const state = new RoomAction(parent, options)
    if (source === 'discovery') state.own(() => AppEventBus.fire(new DiscoveryVisibleEvent(true)))
    return state
  })
  return (
    <div className={styles.ground}>
      <PageScope of={action}>
        <Pager
          axis="y"
          controller={action.pager}
          count={PAGES}
          takesKeys
          label="直播间"
          renderPage={index => <RoomPage action={action} index={index} pageFlag={pageFlag} />}
        />
      </PageScope>
    </div>
  )
}
