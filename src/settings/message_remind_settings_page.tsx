import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/page_views'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { Switch } from '../ui/controls/switch'
import { SettingsList } from '../ui/lists/settings_list'
import { MessageRemindSettingsPageState } from './message_remind_settings_page_state'

/** Of which private messages the user is told. */
export const MessageRemindSettingsPage = observer(function MessageRemindSettingsPage() {
  const { rows, isWaiting } = usePageState(parent => new MessageRemindSettingsPageState(parent))
  return (
    <SettingsList title="消息提醒">
      {rows.map(({ title, reminder }) => (
        <SettingsRowItem key={title} title={title}>
          <Switch label={title} disabled={isWaiting} on={reminder.on} onChange={reminder.change} />
        </SettingsRowItem>
      ))}
    </SettingsList>
  )
})
