/*
 * Lists the followed broadcasters with a switch for each, below a main switch for them all.
 * Positions and changes belong to the ReminderSwitch objects in LiveRemindSettingsPageState; the
 * page only draws them. Each row is an observer of its own, so a flipped reminder can redraw its
 * row without the whole list.
 */
import { observer } from 'mobx-react-lite'
import type { RelatedUser } from '../app/session/relation_pages'
import { nameOf } from '../models/user_info_model'
import { usePageState } from '../platform/pages/page_views'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { Switch } from '../ui/controls/switch'
import { LongList } from '../ui/lists/long_list'
import { PagedListView } from '../ui/lists/paged_list_view'
import { Page } from '../ui/page_bar'
import { UserNameAndGenderColumn } from '../ui/people/user_badges'
import { Avatar } from '../ui/pictures/avatar'
import styles from './live_remind_settings_page.module.css'
import { LiveRemindSettingsPageState } from './live_remind_settings_page_state'

/** Of whose lives the user is told, among those whom they follow. */
export const LiveRemindSettingsPage = observer(function LiveRemindSettingsPage() {
  const state = usePageState(parent => new LiveRemindSettingsPageState(parent))
  const { list, all } = state
  // Until the first answer nobody knows how the main switch stands. It is drawn off and disabled
  // until then, although `all` itself starts with true.
  const isKnown = list.answers.length > 0
  const head = (
    <div className={styles.head}>
      <SettingsRowItem title="直播消息提醒">
        <Switch label="直播消息提醒" disabled={!isKnown} on={isKnown && all.on} onChange={all.change} />
      </SettingsRowItem>
    </div>
  )
  return (
    <Page title="开播提醒">
      <div className={styles.list}>
        <PagedListView list={list} head={head} emptyText="">
          <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={70}>
            {row => <LiveRemindAnchorRow row={row} state={state} />}
          </LongList>
        </PagedListView>
      </div>
    </Page>
  )
})

interface LiveRemindAnchorRowProps {
  row: RelatedUser
  state: LiveRemindSettingsPageState
}

const LiveRemindAnchorRow = observer(function LiveRemindAnchorRow({ row, state }: LiveRemindAnchorRowProps) {
  const { user } = row
  // Asked again at each draw: the state gives the same object for the same user, so a row that is
  // drawn anew finds its position again.
  const reminder = state.reminderOf(row)
  // While the main switch is off, a row still shows its own position but cannot be changed.
  return (
    <div className={styles.row}>
      <Avatar
        url={user.portrait}
        size={48}
        label={`${nameOf(user)}的头像`}
        onTap={() => state.openProfile(row)}
      />
      <div className={styles.person}>
        <UserNameAndGenderColumn user={user} />
      </div>
      <Switch
        label={`${nameOf(user)}的开播提醒`}
        on={reminder.on}
        disabled={!state.all.on}
        onChange={reminder.change}
      />
    </div>
  )
})
