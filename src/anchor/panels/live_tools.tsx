import { observer } from 'mobx-react-lite'
import { PeopleState } from '../../live/people/people_layer'
import { Icon } from '../../ui/pictures/icon'
import type { AnchorPanelsState } from './anchor_panels_state'
import styles from './live_tools.module.css'

/** What the broadcaster can change while the live goes on. */
export const LiveTools = observer(function LiveTools({ state }: { state: AnchorPanelsState }) {
  const { room } = state
  return (
    <section className={styles.box}>
      <h2 className={styles.title}>直播工具</h2>
      <div className={styles.tools}>
        <Tool icon="camera_switch" label="翻转" onTap={() => room.sender.switchCameraFacing()} />
        <Tool icon="camera_mirror" label="镜像" onTap={() => void room.sender.switchCameraMirror()} />
        <Tool
          icon="limit_manager"
          label="权限管理"
          onTap={() => {
            state.switchPanel('chat')
            room.layer(PeopleState)?.showManagers()
          }}
        />
      </div>
    </section>
  )
})

function Tool({ icon, label, onTap }: { icon: string; label: string; onTap: () => void }) {
  return (
    <button type="button" className={styles.tool} onClick={onTap}>
      <Icon name={icon} size={33} />
      {label}
    </button>
  )
}
