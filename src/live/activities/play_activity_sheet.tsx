import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { AppRouter } from '../../app/router/app_router'
import { usePageContext } from '../../platform/pages/page_views'
import { useNextInSight } from '../../ui/lists/next_in_sight'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import type { ActivitiesState } from './activities_layer'
import styles from './play_activity_sheet.module.css'

/** The room's games and events, and the way to share it. */
export const PlayActivitySheet = observer(function PlayActivitySheet(props: { activities: ActivitiesState }) {
  const { activities } = props
  const { route } = usePageContext()
  const row = useNextInSight<HTMLElement>()
  const openShare = () => {
    const { hostUid: uid, liveId } = activities.room
    route.close()
    AppRouter.openPage(activities.context, 'share', { uid, liveId })
  }
  return (
    <section ref={row} className={styles.sheet} aria-label="活动" aria-busy={activities.openActivity.busy}>
      {activities.plays.map(play => (
        <Tile
          key={play.play_id}
          name={play.play_name ?? ''}
          isNew={activities.isNew(play)}
          onTap={() => void activities.openActivity(play)}
        >
          <NetworkImage url={play.play_img} width={40} height={40} fallback={null} />
        </Tile>
      ))}
      <Tile name="分享" onTap={openShare}>
        <Icon name="room_share_icon" size={40} />
      </Tile>
    </section>
  )
})

interface TileProps {
  name: string
  isNew?: boolean
  onTap: () => void
  children: ReactNode
}

function Tile({ name, isNew, onTap, children }: TileProps) {
  return (
    <button type="button" className={styles.tile} data-new={isNew || undefined} onClick={onTap}>
      {children}
      <span className={styles.name}>{name}</span>
    </button>
  )
}
