/*
 * Leads to the pages for message and live reminders. It keeps no state and needs the page's
 * context only to open them.
 */
import { AppRouter } from '../app/router/app_router'
import { usePageContext } from '../platform/pages/page_views'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { SettingsList } from '../ui/lists/settings_list'

/** What the user can be told of outside the app. */
export function PushRemindPage() {
  const context = usePageContext()
  return (
    <SettingsList title="推送提醒">
      <SettingsRowItem title="消息提醒" onTap={() => AppRouter.openPage(context, 'messageReminders')} />
      <SettingsRowItem title="开播提醒" onTap={() => AppRouter.openPage(context, 'liveReminders')} />
    </SettingsList>
  )
}
