import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { preloadPage } from '../app/router/pages'
import { UserManager } from '../app/session/user_manager'
import { AppEventBus } from '../base/app_event_bus'
import { HomeTabChangedEvent, UserLoginEvent } from '../base/events'
import { isStressTest, makeToast } from '../channels/base_channel'
import { PermissionBridge } from '../channels/permission_bridge'
import { CertificationNetManager, isCertified } from '../net/account/certification_net_manager'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import { askUntilHeard, REQUEST_FAILED } from '../net/service_reply'
import { nativeLogInfo } from '../platform/log'
import { PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { shared } from '../platform/shared'
import { IconButton } from '../ui/controls/icon_button'

/** Whether the user may go live, and the way there: a verified name, a camera and a microphone. */
export class LiveButtonState extends PageState {
  @observable accessor canLive = false

  protected override start(): void {
    if (shared(UserManager).currentUser) void this.loadLivePermission()
    this.on(AppEventBus, UserLoginEvent, () => void this.loadLivePermission())
    this.on(AppEventBus, HomeTabChangedEvent, ({ tabKey }) => {
      if (tabKey === 'live') void this.loadLivePermission()
    })
  }

  readonly loadLivePermission = this.latest(async wait => {
    const reply = await askUntilHeard(wait, () => HomeHallNetManager.loadLivePermission(this.context))
    if (!reply.accepted) {
      nativeLogInfo(`livebutton loadLivePermission failed ${reply.code} ${reply.message}`)
      return
    }
    this.canLive = reply.record.button ?? false
    nativeLogInfo(`livebutton loadLivePermission canLive? ${this.canLive}`)
  })

  /** Ends without a word when the user has gone elsewhere meanwhile. */
  readonly startLiveFlow = this.once(async wait => {
    const isStillHere = this.context.markPlace()
    const code = preloadPage('broadcast')
    const identity = await wait(this.#checkIdentity())
    if (!(await wait(isStillHere()))) return
    if (identity === 'unknown') return void makeToast(REQUEST_FAILED)
    if (identity === 'missing') {
      nativeLogInfo('livebutton identifyCheck fialed. start verify')
      AppRouter.openPage(this.context, 'realName')
      return
    }
    const allowed = await wait(PermissionBridge.checkLivePermission().catch(() => false))
    // An empty page would slide in before its code.
    if (allowed) await wait(code)
    if (!(await wait(isStillHere()))) return
    if (allowed) return AppRouter.openPage(this.context, 'broadcast')
    nativeLogInfo('livebutton permission check fialed.')
    void makeToast('请打开相机/麦克风权限')
  })

  /** Without a network nobody is sent to verify a name that is verified. */
  async #checkIdentity(): Promise<'verified' | 'missing' | 'unknown'> {
    if (await isStressTest()) return 'verified'
    const reply = await CertificationNetManager.loadCertificationDetail(this.context)
    if (reply.accepted) return isCertified(reply.record.data) ? 'verified' : 'missing'
    nativeLogInfo(`livebutton identifyCheck err: ${reply.code} ${reply.message}`)
    return reply.answered ? 'missing' : 'unknown'
  }
}

/** The way to the own live, for those who may go live. */
export const LiveButton = observer(function LiveButton() {
  const state = usePageState(parent => new LiveButtonState(parent))
  if (!state.canLive) return null
  return (
    <IconButton
      icon="start_live_button"
      size={[38, 30]}
      label="开始直播"
      onTap={() => void state.startLiveFlow()}
    />
  )
})
