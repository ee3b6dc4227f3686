import { observer } from 'mobx-react-lite'
import { Icon } from '../../ui/pictures/icon'
import { scaleToScreenWidth } from '../../ui/screen_metrics'
import { type AnchorPanelsState, PANELS } from './anchor_panels_state'
import styles from './panel_tab_switcher.module.css'

const LABELS = { gift: '礼物记录', chat: '聊天', tools: '直播工具' }

/** Chooses what lies above the row of buttons. */
export const PanelTabSwitcher = observer(function PanelTabSwitcher({ state }: { state: AnchorPanelsState }) {
  return (
    <div className={styles.bar} role="tablist" aria-label="直播面板">
      {PANELS.map(panel => (
        <button
          key={panel}
          type="button"
          role="tab"
          aria-label={LABELS[panel]}
          aria-selected={panel === state.panel}
          onClick={() => state.switchPanel(panel)}
        >
          {/* Both at once: the other one must not come late, or never without a network. */}
          <Icon name={`${panel}_unselected`} size={scaleToScreenWidth(33)} />
          <Icon name={`${panel}_selected`} size={scaleToScreenWidth(33)} />
        </button>
      ))}
    </div>
  )
})
