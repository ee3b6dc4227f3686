import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { openServicePage } from '../app/router/web_page'
import { AuditSwitch } from '../app/session/audit_switch'
import { UserManager } from '../app/session/user_manager'
import { AppEventBus } from '../base/app_event_bus'
import { RealNameVerifiedEvent } from '../base/events'
import { CertificationNetManager, isCertified } from '../net/account/certification_net_manager'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import { askUntilHeard } from '../net/service_reply'
import { nativeLogInfo } from '../platform/log'
import { PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { shared } from '../platform/shared'
import { SettingsRowItem } from '../ui/controls/settings_row_item'
import { SettingsList } from '../ui/lists/settings_list'

export class AnchorCenterPageState extends PageState {
  /** Null until the service has told. */
  @observable accessor verified: boolean | null = null

  protected override start(): void {
    void this.loadCertification()
    void this.#loadLivePermission()
    this.on(AppEventBus, RealNameVerifiedEvent, () => {
      this.verified = true
    })
  }

  readonly loadCertification = this.latest(async wait => {
    const reply = await askUntilHeard(wait, () =>
      CertificationNetManager.loadCertificationDetail(this.context),
    )
    // Who has been verified meanwhile stays so.
    if (reply.accepted) this.verified ||= isCertified(reply.record.data)
  })

  /** For the log alone. */
  async #loadLivePermission(): Promise<void> {
    const reply = await HomeHallNetManager.loadLivePermission(this.context)
    if (!reply.accepted) nativeLogInfo(`lorvan == loadLivePermission failed ${reply.code} ${reply.message}`)
  }
}

/** What a broadcaster looks after between two lives. */
export const AnchorCenterPage = observer(function AnchorCenterPage() {
  const { verified, context } = usePageState(parent => new AnchorCenterPageState(parent))
  const user = shared(UserManager).currentUser
  return (
    <SettingsList title="主播中心" padding={16}>
      <SettingsRowItem
        title="主播等级"
        valueText={`${user?.zlevel ?? 0} 级`}
        onTap={() => void openServicePage(context, 'H5_LIVER_LEVEL')}
      />
      <SettingsRowItem
        title="实名认证"
        valueText={verified === null ? '' : verified ? '已认证' : '未认证'}
        valueColor={verified ? undefined : '#ffce29'}
        onTap={() => AppRouter.openPage(context, 'realName')}
      />
      {!shared(AuditSwitch).reviewing && (
        <SettingsRowItem title="收益明细" onTap={() => AppRouter.openPage(context, 'incomeRecords')} />
      )}
      <SettingsRowItem title="房间管理" onTap={() => AppRouter.openPage(context, 'roomManagement')} />
      <SettingsRowItem
        title="贡献榜"
        onTap={() => AppRouter.openPage(context, 'liveBoard', { anchorUid: user?.id ?? 0 })}
      />
    </SettingsList>
  )
})
