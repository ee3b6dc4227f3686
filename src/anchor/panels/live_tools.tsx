import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { ActivitiesState } from '../../live/activities/activities_layer'
import { PeopleState } from '../../live/people/people_layer'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { openBeautySheet } from '../beauty/open_beauty_sheet'
import type { AnchorPanelsState } from './anchor_panels_state'
import styles from './live_tools.module.css'

/** What the broadcaster can change while the live goes on. */
export const LiveTools = observer(function LiveTools({ state }: { state: AnchorPanelsState }) {
  const { room } = state
  const activities = room.layer(ActivitiesState)
  const plays = activities?.plays ?? []
  return (
    <section className={styles.box}>
      <h2 className={styles.title}>直播工具</h2>
      <div className={styles.tools}>
        <Tool icon="camera_switch" label="翻转" onTap={() => room.sender.switchCameraFacing()} />
        <Tool icon="live_share_icon" label="分享" onTap={state.shareLive} />
        <Tool icon="beauty_icon" label="美颜" onTap={() => void openBeautySheet(room)} />
        <Tool icon="camera_mirror" label="镜像" onTap={() => void room.sender.switchCameraMirror()} />
      </div>
      <div className={styles.tools}>
        <Tool
          icon="limit_manager"
          label="权限管理"
          onTap={() => {
            state.switchPanel('chat')
            room.layer(PeopleState)?.showManagers()
          }}
        />
        {plays.map(play => (
          <Tool
            key={play.play_id}
            icon={<NetworkImage url={play.play_img} width={33} height={33} fallback={null} />}
            label={play.play_name ?? ''}
            onTap={() => void activities?.openActivity(play)}
          />
        ))}
        {/* Below each other, however few there are. */}
        {plays.length < 3 && <span style={{ gridColumn: `span ${3 - plays.length}` }} />}
      </div>
    </section>
  )
})

function Tool({ icon, label, onTap }: { icon: string | ReactNode; label: string; onTap: () => void }) {
  return (
    <button type="button" className={styles.tool} onClick={onTap}>
      {typeof icon === 'string' ? <Icon name={icon} size={33} /> : icon}
      {label}
    </button>
  )
}
