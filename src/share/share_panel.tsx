import { observer } from 'mobx-react-lite'
import type { Shared } from '../app/session/share_service'
import { ShareTarget } from '../channels/share_channel'
import { usePageState } from '../platform/pages/page_views'
import { ProgressRing } from '../ui/controls/progress_ring'
import { Icon } from '../ui/pictures/icon'
import styles from './share_panel.module.css'
import { SharePanelState } from './share_panel_state'

const TARGETS = [
  { target: ShareTarget.wechat, name: '微信', icon: 'friend_wx' },
  { target: ShareTarget.moments, name: '朋友圈', icon: 'friend_circle' },
  { target: ShareTarget.qq, name: 'QQ', icon: 'qq_friend' },
  { target: ShareTarget.qqZone, name: 'QQ空间', icon: 'qq_zone' },
]

/** Sends a person or a live room on to friends in other apps. */
export const SharePanel = observer(function SharePanel(thing: Shared) {
  const state = usePageState(parent => new SharePanelState(parent, thing))
  return (
    <section className={styles.panel} data-surface="dark" aria-label="分享">
      <h2 className={styles.title}>分享到</h2>
      <div className={styles.targets}>
        {TARGETS.map(({ target, name, icon }) => (
          <button
            key={target}
            type="button"
            className={styles.target}
            aria-busy={state.target === target || undefined}
            onClick={() => void state.shareTo(target)}
          >
            {state.target === target ? <ProgressRing size={32} /> : <Icon name={icon} size={32} />}
            {name}
          </button>
        ))}
      </div>
    </section>
  )
})
