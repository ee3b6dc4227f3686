import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { BannerCarousel } from '../../ui/pagers/banner_carousel'
import { Icon } from '../../ui/pictures/icon'
import { MineMenu } from './mine_menu'
import styles from './mine_page.module.css'
import { MinePageHeader } from './mine_page_header'
import { MinePageState } from './mine_page_state'
import { MineWalletCard } from './mine_wallet_card'

/** The home page's last tab: who the user is here, what they own, and the ways to all that is theirs. */
export const MinePage = observer(function MinePage() {
  const state = usePageState(parent => new MinePageState(parent))
  const { banners, balance } = state
  return (
    <ScrollArea className={styles.page}>
      <Icon name="me_page_top_bg" className={styles.ground} fit="fill" />
      <MinePageHeader state={state} />
      <div className={styles.body}>
        <MineWalletCard balance={balance} onRecharge={state.openWallet} />
        {banners.length > 0 && (
          <BannerCarousel
            key={banners.map(banner => banner.image).join()}
            banners={banners}
            onTap={state.openBanner}
            position="mePage"
          />
        )}
        <MineMenu state={state} />
      </div>
    </ScrollArea>
  )
})
