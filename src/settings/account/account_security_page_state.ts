import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent, RealNameVerifiedEvent } from '../../base/events'
import { CertificationNetManager, isCertified } from '../../net/account/certification_net_manager'
import { PhoneAccountNetManager } from '../../net/account/phone_account_net_manager'
import type { PhoneBindStatusReply } from '../../net/account/phone_bind_status_reply'
import { onNetworkBack } from '../../platform/connectivity'
import { PageState } from '../../platform/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { PhoneStatusController } from './phone/phone_status_controller'

/** What protects the account: a phone, a real name. It follows whatever is changed on the pages behind it. */
export class AccountSecurityPageState extends PageState {
  /** Null until it is known. */
  @observableRef accessor phoneStatus: PhoneBindStatusReply | null = null
  @observable accessor failed = false
  /** Whether the real name is verified; null while that is not known. */
  @observable accessor certified: boolean | null = null

  protected override start(): void {
    this.on(AppEventBus, PhoneBoundEvent, ({ phone }) => {
      if (this.phoneStatus) this.phoneStatus = { ...this.phoneStatus, bind: true, phone }
    })
    this.on(AppEventBus, RealNameVerifiedEvent, () => {
      this.certified = true
    })
    this.own(onNetworkBack(this.load))
    this.load()
  }

  readonly load = (): void => {
    void this.loadSecurityInfo()
    void this.loadCertification()
  }

  readonly loadSecurityInfo = this.latest(async wait => {
    this.failed = false
    const reply = await wait(PhoneAccountNetManager.loadPhoneBindStatus({ action: 1, context: this.context }))
    this.failed = !reply.accepted
    if (reply.accepted) {
      this.phoneStatus = reply.record
      usersOwn(PhoneStatusController).phoneStatus = reply.record.phone_status ?? 0
    } else showToast(reply.text, this.context)
  })

  readonly loadCertification = this.latest(async wait => {
    const reply = await wait(CertificationNetManager.loadCertificationDetail(this.context))
    if (reply.accepted) this.certified = isCertified(reply.record.data)
  })

  /** What was done there shows here, also when its answer got lost. */
  readonly #loadAfter = this.latest(async (wait, visit: Promise<void>) => {
    await wait(visit)
    this.load()
  })

  /** A bound phone can be changed, but not every day. */
  readonly openPhoneRow = (): void => {
    const { bind, phone, can_update } = this.phoneStatus ?? {}
    const values = { phone: phone ?? '', mayChange: can_update === 1 }
    void this.#loadAfter(
      bind
        ? AppRouter.visitPage(this.context, 'changePhone', values)
        : AppRouter.visitPage(this.context, 'bindPhone'),
    )
  }

  readonly openRealName = (): void => void this.#loadAfter(AppRouter.visitPage(this.context, 'realName'))

  readonly openDeletion = (): void => AppRouter.openPage(this.context, 'accountDeletion')
}
