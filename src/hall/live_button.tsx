import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { preloadPage } from '../app/router/pages'
import { LivePermission } from '../app/session/live_permission'
import { UserManager } from '../app/session/user_manager'
import { AppEventBus } from '../base/app_event_bus'
import { HomeTabChangedEvent, UserLoginEvent } from '../base/events'
import { isStressTest, makeToast } from '../channels/base_channel'
import { PermissionBridge } from '../channels/permission_bridge'
import { CertificationNetManager, isCertified } from '../net/account/certification_net_manager'
import { askUntilHeard, REQUEST_FAILED } from '../net/service_reply'
import { nativeLogInfo } from '../platform/log'
import { PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { shared, usersOwn } from '../platform/shared'
import { IconButton } from '../ui/controls/icon_button'
import styles from './live_button.module.css'

/** Whether the user may go live, and the way there: a verified name, a camera and a microphone. */
export class LiveButtonState extends PageState {
  /** Its place is free for it until somebody knows: else it would push its neighbours away from under a finger. */
  @observable accessor keepsPlace = true

  get canLive(): boolean {
    return usersOwn(LivePermission).mayGoLive
  }

  protected override start(): void {
    void this.#takePlace()
    if (shared(UserManager).currentUser) void this.loadLivePermission()
    this.on(AppEventBus, UserLoginEvent, () => void this.loadLivePermission())
    this.on(AppEventBus, HomeTabChangedEvent, ({ tabKey }) => {
      void this.#takePlace()
      if (tabKey === 'live') void this.loadLivePermission()
    })
  }

  readonly #takePlace = this.latest(async wait => {
    const permission = usersOwn(LivePermission)
    await wait(permission.restored)
    this.keepsPlace = !permission.isKnown
  })

  readonly loadLivePermission = this.latest(async wait => {
    const reply = await askUntilHeard(wait, () => usersOwn(LivePermission).load(this.context))
    if (!reply.accepted) {
      nativeLogInfo(`livebutton loadLivePermission failed ${reply.code} ${reply.message}`)
      return
    }
    nativeLogInfo(`livebutton loadLivePermission canLive? ${this.canLive}`)
  })

  /** Ends without a word when the user has gone elsewhere meanwhile. */
  readonly startLiveFlow = this.once(async wait => {
    const isStillHere = this.context.markPlace()
    void preloadPage('broadcast')
    const identity = await wait(this.#checkIdentity())
    if (!(await wait(isStillHere()))) return
    if (identity === 'unknown') return void makeToast(REQUEST_FAILED)
    if (identity === 'missing') {
      nativeLogInfo('livebutton identifyCheck fialed. start verify')
      AppRouter.openPage(this.context, 'realName')
      return
    }
    // Nobody waits for the answer: not every host gives one when its question is closed, and the next tap asks anew.
    const asked = PermissionBridge.checkLivePermission().catch(() => false)
    void asked.then(allowed => this.#openCamera(allowed, isStillHere))
  })

  readonly #openCamera = this.latest(async (wait, allowed: boolean, isStillHere: () => Promise<boolean>) => {
    // An empty page would slide in before its code.
    if (allowed) await wait(preloadPage('broadcast'))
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
  if (!state.canLive) return state.keepsPlace && <span className={styles.place} />
  return (
    <IconButton
      icon="start_live_button"
      size={[38, 30]}
      label="开始直播"
      onTap={() => void state.startLiveFlow()}
    />
  )
})
