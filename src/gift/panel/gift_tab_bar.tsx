import { observer } from 'mobx-react-lite'
import { openWebPage } from '../../app/router/web_page'
import { usePageContext } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { useDragDown } from '../../ui/dialogs/drag_down'
import { bringIntoView } from '../../ui/lists/bring_into_view'
import { useNextInSight } from '../../ui/lists/next_in_sight'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './gift_tab_bar.module.css'
import type { OpenPanelState } from './open_panel_state'

/** The tabs. A finger takes the panel down by their row. */
export const GiftTabBar = observer(function GiftTabBar({ state }: { state: OpenPanelState }) {
  const context = usePageContext()
  const { tabs, tab: current } = state.choice
  const drag = useDragDown()
  const row = useNextInSight<HTMLDivElement>()
  return (
    <div className={styles.row} {...drag}>
      <div ref={row} className={styles.tabs} role="tablist" aria-label="礼物分类">
        {tabs.map(tab => (
          <button
            key={state.choice.keyOf(tab)}
            ref={tab === current ? bringIntoView : undefined}
            type="button"
            role="tab"
            aria-selected={tab === current}
            className={styles.tab}
            data-reach
            onClick={() => state.switchTab(tab)}
          >
            <TabIcon url={tab === current ? tab.tab_icon : tab.tab_icon_unselected} />
            {tab.tab_name}
          </button>
        ))}
      </div>
      {current?.tab_help_url && (
        <IconButton
          icon="giftwall_help"
          size={18}
          label="说明"
          onTap={() => void openWebPage(context, current.tab_help_url)}
        />
      )}
    </div>
  )
})

function TabIcon({ url }: { url: string }) {
  return url ? <NetworkImage url={url} width={22} height={22} fit="contain" fallback={null} /> : null
}
