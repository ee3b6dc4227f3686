import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/page_views'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { Switch } from '../ui/controls/switch'
import { SettingsList } from '../ui/lists/settings_list'
import { MessageRemindSettingsPageState } from './message_remind_settings_page_state'

/** Of which private messages the user is told. */
export const MessageRemindSettingsPage = observer(function MessageRemindSettingsPage() {
  const { greet, normal, isWaiting } = usePageState(parent => new MessageRemindSettingsPageState(parent))
  return (
    <SettingsList title="消息提醒">
      <SettingsRowItem title="打招呼">
        <Switch label="打招呼" disabled={isWaiting} on={greet.on} onChange={greet.change} />
      </SettingsRowItem>
      <SettingsRowItem title="聊天消息">
        <Switch label="聊天消息" disabled={isWaiting} on={normal.on} onChange={normal.change} />
      </SettingsRowItem>
    </SettingsList>
  )
})
