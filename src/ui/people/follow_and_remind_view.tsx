/*
 * Shows a popup at the foot of the screen after a follow, with a switch for the reminder of the
 * host's next live. `showFollowAndRemind` pushes the route, whose view makes a
 * `FollowAndRemindState` for itself. That state holds the `ReminderSwitch`, from which both the
 * hint and the switch take their value, and closes the route when its time is over.
 */
import { observer } from 'mobx-react-lite'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { bottomPopupRoute } from '../../platform/pages/route'
import { Switch } from '../controls/switch'
import { Icon } from '../pictures/icon'
import styles from './follow_and_remind_view.module.css'
import { liveReminder, ReminderSwitch } from './reminder_switch'

type Host = Pick<UserInfoModel, 'id' | 'nick'>

const SHOWN = 3000

/** Confirms at the foot of the screen that the viewer follows a host now, and offers to tell of the next live. */
export function showFollowAndRemind(context: PageContext, host: Host, ownUid: number): void {
  const build = () => <FollowAndRemindView host={host} ownUid={ownUid} />
  // With so low an alpha the barrier hardly darkens the page behind it.
  const look = { barrierColor: 'rgba(0, 0, 0, 0.012)' }
  context.navigator.push(bottomPopupRoute({ build, comesByItself: true, ...look }))
}

export class FollowAndRemindState extends PageState {
  /** A service switches it on with every follow. */
  readonly reminder: ReminderSwitch

  constructor(
    parent: PageState | PageContext,
    readonly host: Host,
    ownUid: number,
  ) {
    super(parent)
    // `tracked` comes after the spread, so it wins over one that `liveReminder` might give.
    this.reminder = new ReminderSwitch(this.context, true, {
      ...liveReminder(host.id, ownUid, this.context),
      tracked: { enter: 'live', type: 'open' },
    })
  }

  protected override start(): void {
    // Using the switch does not start this time anew.
    this.after(SHOWN, () => this.context.route.close())
  }

  /**
   * Reads the same `on` as the switch in the view, so the words and the switch agree.
   */
  get hint(): string {
    return this.reminder.on ? '已为您打开Ta的开播提醒' : '需要Ta打开实时推送吗'
  }
}

const FollowAndRemindView = observer(function FollowAndRemindView({
  host,
  ownUid,
}: {
  host: Host
  ownUid: number
}) {
  const state = usePageState(parent => new FollowAndRemindState(parent, host, ownUid))
  const { reminder } = state
  return (
    <div className={styles.bar} role="status">
      <Icon name="push_remind_icon" size={35} />
      <div className={styles.texts}>
        <div className={styles.title}>成功关注 {nameOf(host)}</div>
        <div className={styles.hint}>{state.hint}</div>
      </div>
      <Switch on={reminder.on} onChange={reminder.change} label="开播提醒" />
    </div>
  )
})
