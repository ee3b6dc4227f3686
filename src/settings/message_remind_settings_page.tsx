/*
 * Draws a switch for each kind of message or, when the settings cannot be loaded, the reason and a
 * retry. While isWaiting is true the switches are disabled, so nobody changes a setting whose
 * present value is unknown.
 */
import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/pages/page_views'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { Switch } from '../ui/controls/switch'
import { ListEmptyView } from '../ui/lists/empty_views'
import { SettingsList } from '../ui/lists/settings_list'
import { Page } from '../ui/page_bar'
import { MessageRemindSettingsPageState } from './message_remind_settings_page_state'

const TITLE = '消息提醒'

/** Of which private messages the user is told. */
export const MessageRemindSettingsPage = observer(function MessageRemindSettingsPage() {
  const state = usePageState(parent => new MessageRemindSettingsPageState(parent))
  const { rows, isWaiting, failure, load } = state
  // A retry clears the failure first, so the disabled switches come back at once.
  if (failure) {
    return (
      <Page title={TITLE}>
        <ListEmptyView text={failure.text} onRetry={load} />
      </Page>
    )
  }
  return (
    <SettingsList title={TITLE}>
      {rows.map(({ title, reminder }) => (
        <SettingsRowItem key={title} title={title}>
          <Switch label={title} disabled={isWaiting} on={reminder.on} onChange={reminder.change} />
        </SettingsRowItem>
      ))}
    </SettingsList>
  )
})
