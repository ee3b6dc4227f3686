/*
 * Lists the settings as rows. Pages of the app are opened straight through the router, while the
 * web pages and the log-out go through SettingsPageState. That state also loads the version and
 * starts the log upload by shaking, of which no row tells.
 */
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { usePageState } from '../platform/pages/page_views'
import { Button } from '../ui/controls/button'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { SettingsList } from '../ui/lists/settings_list'
import styles from './settings_page.module.css'
import { SettingsPageState } from './settings_page_state'

/** What the user can change about the app, and the way out of it. */
export const SettingsPage = observer(function SettingsPage() {
  const state = usePageState(parent => new SettingsPageState(parent))
  const { context } = state
  // The version row has no arrow and no tap, as it is only there to be read; its text changes once
  // the host has answered.
  return (
    <SettingsList title="设置">
      <SettingsRowItem title="账号与安全" onTap={() => AppRouter.openPage(context, 'accountSecurity')} />
      <SettingsRowItem title="推送提醒" onTap={() => AppRouter.openPage(context, 'reminders')} />
      <SettingsRowItem title="黑名单" onTap={() => AppRouter.openPage(context, 'blacklist')} />
      <SettingsRowItem title="问题反馈" onTap={state.openFeedback} />
      <SettingsRowItem title="关于我们" onTap={state.openAboutUs} />
      {/* While it is on, nobody gets here. */}
      <SettingsRowItem
        title="青少年模式"
        valueText="未开启"
        onTap={() => AppRouter.openPage(context, 'youthMode')}
      />
      <SettingsRowItem title="版本号" valueText={state.version} showArrow={false} />
      <Button look="accent" className={styles.logOut} onTap={state.logOut}>
        退出登录
      </Button>
    </SettingsList>
  )
})
