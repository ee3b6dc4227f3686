import { AppRouter } from '../../app/router/app_router'
import { usePageContext } from '../../platform/pages/page_views'
import { SettingsRowItem } from '../../ui/controls/settings_row_item'
import { Page } from '../../ui/page_bar'
import styles from './honey_friend_pages.module.css'

/** The two sides of being close friends. */
export function HoneyFriendCenterPage() {
  const context = usePageContext()
  return (
    <Page className={styles.page} title="蜜友" background="#f6f6f6">
      <nav className={styles.entries} aria-label="蜜友">
        <SettingsRowItem title="我的蜜友" onTap={() => AppRouter.openPage(context, 'honeyFriendFans')} />
        <SettingsRowItem
          title="我开通的蜜友"
          onTap={() => AppRouter.openPage(context, 'openedHoneyFriends')}
        />
      </nav>
    </Page>
  )
}
