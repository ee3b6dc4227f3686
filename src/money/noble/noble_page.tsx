import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { PageBar } from '../../ui/page_bar'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NobleCard } from './noble_card'
import styles from './noble_page.module.css'
import { NoblePageState } from './noble_page_state'
import { NobleRanks } from './noble_ranks'

/** How the user stands among the nobles, and what each rank brings. */
export const NoblePage = observer(function NoblePage() {
  const state = usePageState(parent => new NoblePageState(parent))
  const { tabs, failed, loadDesc, openRule } = state
  return (
    <div className={styles.page} data-surface="dark">
      <PageBar
        title="尊贵贵族"
        dark
        backSize={27}
        background="#363640"
        actions={
          <Button look="plain" className={styles.rule} onTap={() => void openRule()}>
            贵族说明
          </Button>
        }
      />
      <ScrollArea className={styles.scroller}>
        <header className={styles.head} style={{ backgroundImage: `url(${localImageUrl('noble_bg')})` }}>
          <NobleCard state={state} />
          <h2 className={styles.heading}>
            <Icon name="noble_gold_left_line" size={[70, 7]} />
            贵族说明
            <Icon name="noble_gold_right_line" size={[70, 7]} />
          </h2>
        </header>
        {tabs && tabs.length > 0 && <NobleRanks tabs={tabs} />}
        {!tabs &&
          (failed ? <NoNetworkEmptyView onRetry={loadDesc} /> : <ListLoadingView onRetry={loadDesc} />)}
      </ScrollArea>
    </div>
  )
})
