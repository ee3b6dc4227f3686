import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { ListEmptyView, ListLoadingView } from '../../ui/lists/empty_views'
import { DotsPageIndicator } from '../../ui/pagers/dots_page_indicator'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { BagItemCell, GiftCell } from './gift_cell'
import styles from './gift_grid.module.css'
import type { OpenPanelState } from './open_panel_state'
import { giftGridItemHeight } from './panel_size'

/** The pages of one tab. */
export const GiftGrid = observer(function GiftGrid({ state }: { state: OpenPanelState }) {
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
  const failure = showsBag ? shelf.bagFailure : shelf.giftsFailure
  if (showsBag ? shelf.bag : shelf.tabs)
    return <p className={styles.empty}>{showsBag ? '背包是空的' : '这里还没有礼物'}</p>
  if (failure) return <ListEmptyView text={failure.text} onRetry={loadAll} />
  return <ListLoadingView onRetry={loadAll} />
})
