import type { PageContext } from '../platform/page_state'
import { usePageContext } from '../platform/page_views'
import { pageRoute } from '../platform/route'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { SettingsList } from '../ui/lists/settings_list'
import { LiveRemindSettingsPage } from './live_remind_settings_page'
import { MessageRemindSettingsPage } from './message_remind_settings_page'

export function openPushRemindPage({ navigator }: PageContext): void {
  navigator.push(pageRoute({ build: () => <PushRemindPage /> }))
}

/** What the user can be told of outside the app. */
function PushRemindPage() {
  const { navigator } = usePageContext()
  const open = (page: () => React.ReactNode) => () => navigator.push(pageRoute({ build: page }))
  return (
    <SettingsList title="推送提醒">
      <SettingsRowItem title="消息提醒" onTap={open(() => <MessageRemindSettingsPage />)} />
      <SettingsRowItem title="开播提醒" onTap={open(() => <LiveRemindSettingsPage />)} />
    </SettingsList>
  )
}
