import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { openWebPage } from '../../app/router/web_page'
import { hostPort } from '../../platform/host_port'
import { usePageContext, usePageState } from '../../platform/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { ListEmptyView, ListLoadingView } from '../../ui/lists/empty_views'
import { DotsPageIndicator } from '../../ui/pagers/dots_page_indicator'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { NetworkImage } from '../../ui/pictures/network_image'
import { GiftComboButton } from './combo_button'
import { BagItemCell, GiftCell } from './gift_cell'
import styles from './gift_panel.module.css'
import { GiftPanelBottomBar } from './gift_panel_bottom_bar'
import type { GiftPanelOptions, GiftPanelState } from './gift_panel_layer'
import { NobleStrip } from './noble_strip'
import { OpenPanelState } from './open_panel_state'
import { giftGridItemHeight, giftPanelHeight } from './panel_size'

/** What can be given, in tabs and pages, with what it costs and the button that sends it. */
export const GiftPanel = observer(function GiftPanel(props: GiftPanelOptions & { panel: GiftPanelState }) {
  const state = usePageState(parent => new OpenPanelState(parent, props.panel, props))
  return (
    <section
      className={styles.panel}
      style={{ height: giftPanelHeight() }}
      data-surface="dark"
      data-platform={hostPort.facts.platform}
      aria-label="礼物"
    >
      <GiftTipBubble state={state} />
      <TabBar state={state} />
      <NobleStrip />
      <Grid key={state.choice.tab?.tab_name} state={state} />
      <GiftPanelBottomBar state={state} />
      <GiftComboButton state={state.combo} />
    </section>
  )
})

const TabBar = observer(function TabBar({ state }: { state: OpenPanelState }) {
  const context = usePageContext()
  const { tabs, tab: current } = state.choice
  return (
    <div className={styles.tabRow}>
      <div className={styles.tabs} role="tablist" aria-label="礼物分类">
        {tabs.map(tab => (
          <button
            key={tab.tab_name}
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

/** The pages of one tab. */
const Grid = observer(function Grid({ state }: { state: OpenPanelState }) {
  const { choice } = state
  const [pager] = useState(() => new PagerController({ initialPage: choice.selectedPage }))
  const pages = (choice.showsBag ? choice.bagPages : choice.giftPages).length
  return (
    <div className={styles.grid} style={{ height: 2 * giftGridItemHeight() + 16 }}>
      {pages === 0 ? (
        <EmptyGrid state={state} />
      ) : (
        <Pager
          controller={pager}
          count={pages}
          label={choice.tab?.tab_name ?? ''}
          onPageChanged={choice.trackPage}
          renderPage={page =>
            choice.showsBag ? (
              <BackpackGridPage state={state} page={page} />
            ) : (
              <GiftGridPage state={state} page={page} />
            )
          }
        />
      )}
      {pages > 1 && (
        <div className={styles.dots}>
          <DotsPageIndicator controller={pager} itemCount={pages} color="#5a5a66" />
        </div>
      )}
    </div>
  )
})

interface GridPageProps {
  state: OpenPanelState
  page: number
}

const GiftGridPage = observer(function GiftGridPage({ state, page }: GridPageProps) {
  const { giftPages, selectedGift } = state.choice
  return (
    <div className={styles.page}>
      {giftPages[page]?.map((gift, pos) => (
        <GiftCell
          key={gift.gift_id}
          gift={gift}
          selected={gift === selectedGift}
          onTap={() => state.selectGift(gift, pos)}
        />
      ))}
    </div>
  )
})

const BackpackGridPage = observer(function BackpackGridPage({ state, page }: GridPageProps) {
  const { bagPages, selectedItem } = state.choice
  return (
    <div className={styles.page}>
      {bagPages[page]?.map(item => (
        <BagItemCell
          key={item.good.gid}
          item={item}
          selected={item === selectedItem}
          onTap={() => state.selectItem(item)}
        />
      ))}
    </div>
  )
})

/** Nothing to choose: it has not come yet, could not come, or there is none. */
const EmptyGrid = observer(function EmptyGrid({ state: { choice, loadAll } }: { state: OpenPanelState }) {
  const { shelf, showsBag } = choice
  const failure = showsBag ? shelf.bagFailure : shelf.tabsFailure
  if (showsBag ? shelf.bag : shelf.tabs)
    return <p className={styles.empty}>{showsBag ? '背包是空的' : '这里还没有礼物'}</p>
  if (failure) return <ListEmptyView text={failure.text} onRetry={loadAll} />
  return <ListLoadingView onRetry={loadAll} />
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
