import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { UserInfoModel } from '../../models/user_info_model'
import { UserNetManager } from '../../net/people/user_net_manager'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import { bottomPopupRoute } from '../../platform/route'
import { Switch } from '../controls/switch'
import { showToast } from '../dialogs/toast'
import { Icon } from '../pictures/icon'
import styles from './follow_and_remind_view.module.css'

type Host = Pick<UserInfoModel, 'id' | 'nick'>

const SHOWN = 3000

/** Confirms at the foot of the screen that the viewer follows a host now, and offers to tell of the next live. */
export function showFollowAndRemind(context: PageContext, host: Host): void {
  const build = () => <FollowAndRemindView host={host} />
  context.navigator.push(bottomPopupRoute({ build, barrierColor: 'rgba(0, 0, 0, 0.012)' }))
}

export class FollowAndRemindState extends PageState {
  /** A service switches the reminder on with every follow. */
  @observable accessor pushOn = true

  constructor(
    parent: PageState | PageContext,
    readonly host: Host,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.after(SHOWN, () => this.context.route.close())
  }

  get hint(): string {
    return this.pushOn ? '已为您打开Ta的开播提醒' : '需要Ta打开实时推送吗'
  }

  setPush(on: boolean): void {
    this.pushOn = on
    const swch = on ? 'open' : 'close'
    AnalyticsTracker.trackClick({ eid: 'push_switch_click', enter: 'live', swch, type: 'open' })
    void this.#send()
  }

  /** Sends the latest choice, also one made while another was on its way, and after the view has gone. */
  readonly #send = this.once(async () => {
    for (let sent: boolean | null = null; sent !== this.pushOn; ) {
      sent = this.pushOn
      const reply = await UserNetManager.setLiveReminder(this.host.id, sent, this.context)
      if (!reply.accepted) showToast(reply.text, this.context)
    }
  })
}

const FollowAndRemindView = observer(function FollowAndRemindView({ host }: { host: Host }) {
  const state = usePageState(parent => new FollowAndRemindState(parent, host))
  return (
    <div className={styles.bar} role="status">
      <Icon name="push_remind_icon" size={35} />
      <div className={styles.texts}>
        <div className={styles.title}>成功关注 {host.nick}</div>
        <div className={styles.hint}>{state.hint}</div>
      </div>
      <Switch on={state.pushOn} onChange={on => state.setPush(on)} label="开播提醒" />
    </div>
  )
})
