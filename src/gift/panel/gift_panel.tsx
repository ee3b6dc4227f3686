import { observer } from 'mobx-react-lite'
import { openWebPage } from '../../app/router/web_page'
import type { GivingOptions } from '../../live/doors'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { NobleStrip } from '../noble/noble_strip'
import { GiftComboButton } from './combo_button'
import { GiftGrid } from './gift_grid'
import styles from './gift_panel.module.css'
import { GiftPanelBottomBar } from './gift_panel_bottom_bar'
import type { GiftPanelState } from './gift_panel_layer'
import { GiftTabBar } from './gift_tab_bar'
import { OpenPanelState } from './open_panel_state'
import { giftPanelHeight } from './panel_size'

/** What can be given, in tabs and pages, with what it costs and the button that sends it. */
export const GiftPanel = observer(function GiftPanel(props: GivingOptions & { panel: GiftPanelState }) {
  const state = usePageState(parent => new OpenPanelState(parent, props.panel, props))
  return (
    <section
      className={styles.panel}
      style={{ height: giftPanelHeight() }}
      data-surface="dark"
      aria-label="礼物"
    >
      <GiftTipBubble state={state} />
      <GiftTabBar state={state} />
      <NobleStrip />
      <GiftGrid key={state.choice.keyOf(state.choice.tab)} state={state} />
      <GiftPanelBottomBar state={state} />
      <GiftComboButton state={state.combo} />
    </section>
  )
})

/** Explains the chosen gift, above the panel. */
const GiftTipBubble = observer(function GiftTipBubble({ state }: { state: OpenPanelState }) {
  const context = usePageContext()
  const { explained } = state.choice
  if (!explained) return null
  return (
    <aside className={styles.tip}>
      <header className={styles.tipHead}>
        礼物说明
        {explained.tip_url && (
          <button type="button" data-reach onClick={() => void openWebPage(context, explained.tip_url)}>
            {'查看>>'}
          </button>
        )}
      </header>
      <p className={styles.tipText}>{explained.tip}</p>
    </aside>
  )
})
