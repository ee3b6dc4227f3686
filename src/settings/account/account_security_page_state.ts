/*
 * Keeps the phone binding that the security page shows, and opens the pages that can change it.
 * The binding is loaded on start, when the network returns and after a visit to a phone page; in
 * between, PhoneBoundEvent patches it without a request. A failed load sets failed and leaves the
 * last known record alone.
 */
import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent } from '../../base/events'
import { PhoneAccountNetManager } from '../../net/account/phone_account_net_manager'
import type { PhoneBindStatusReply } from '../../net/account/phone_bind_status_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { PhoneStatusController } from './phone/phone_status_controller'

/** What protects the account. It follows whatever is changed on the pages behind it. */
export class AccountSecurityPageState extends PageState {
  /** Null until it is known. */
  @observableRef accessor phoneStatus: PhoneBindStatusReply | null = null
  @observable accessor failed = false

  protected override start(): void {
    this.on(AppEventBus, PhoneBoundEvent, ({ phone }) => {
      // Before the first reply there is no record to patch. Afterwards a new object is needed,
      // because an observableRef reacts to a new reference and not to a changed field.
      if (this.phoneStatus) this.phoneStatus = { ...this.phoneStatus, bind: true, phone }
    })
    this.own(onNetworkBack(this.loadSecurityInfo))
    void this.loadSecurityInfo()
  }

  readonly loadSecurityInfo = this.latest(async wait => {
    this.failed = false
    const reply = await wait(PhoneAccountNetManager.loadPhoneBindStatus({ action: 1, context: this.context }))
    this.failed = !reply.accepted
    if (reply.accepted) {
      this.phoneStatus = reply.record
      // The status is also copied to a controller outside this page, as 0 when the reply has none.
      usersOwn(PhoneStatusController).phoneStatus = reply.record.phone_status ?? 0
    } else showToast(reply.text, this.context)
  })

  /** What was done there shows here, also when its answer got lost. */
  readonly #loadAfter = this.latest(async (wait, visit: Promise<void>) => {
    await wait(visit)
    void this.loadSecurityInfo()
  })

  /** A bound phone can be changed, but not every day. */
  readonly openPhoneRow = (): void => {
    // With nothing loaded, bind is undefined and the row leads to bindPhone. Only a can_update of
    // exactly 1 permits a change; 0 or a missing field makes mayChange false, and the change page
    // then answers with a toast.
    const { bind, phone, can_update } = this.phoneStatus ?? {}
    const values = { phone: phone ?? '', mayChange: can_update === 1 }
    void this.#loadAfter(
      bind
        ? AppRouter.visitPage(this.context, 'changePhone', values)
        : AppRouter.visitPage(this.context, 'bindPhone'),
    )
  }

  readonly openDeletion = (): void => AppRouter.openPage(this.context, 'accountDeletion')
}
