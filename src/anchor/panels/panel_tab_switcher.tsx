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
      {PANELS.map(panel => {
        const selected = panel === state.panel
        return (
          <button
            key={panel}
            type="button"
            role="tab"
            aria-label={LABELS[panel]}
            aria-selected={selected}
            onClick={() => state.switchPanel(panel)}
          >
            <Icon name={`${panel}_${selected ? 'selected' : 'unselected'}`} size={scaleToScreenWidth(33)} />
          </button>
        )
      })}
    </div>
  )
})
