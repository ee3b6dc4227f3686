/*
 * Leads from the acknowledged notice to the application for deletion. proceed loads the phone
 * binding and then either visits the code page or opens the confirm dialog, whose button runs
 * applyWithoutCode. Both ways give a promise that completes when the user is done there, and then
 * the notice closes too.
 */
import { observable } from 'mobx'
import { AppRouter } from '../../../app/router/app_router'
import { PhoneAccountNetManager } from '../../../net/account/phone_account_net_manager'
import { sendChange } from '../../../net/changes'
import { PageState } from '../../../platform/pages/page_state'
import { cardRoute } from '../../../ui/dialogs/card_dialog'
import { alternateToastPosition, showToast } from '../../../ui/dialogs/toast'
import { accountDeletion } from './account_deletion'
import { AccountDeletionConfirmDialog } from './account_deletion_confirm_dialog'

/** Only who gives up everything that is listed goes on: with a code from the bound phone, if there is one. */
export class AccountDeletionNoticePageState extends PageState {
  @observable accessor acknowledged = false

  readonly toggleAcknowledged = (): void => {
    this.acknowledged = !this.acknowledged
  }

  readonly proceed = this.once(async wait => {
    if (!this.acknowledged) return
    const isStillHere = this.context.markPlace()
    const reply = await wait(PhoneAccountNetManager.loadPhoneBindStatus({ action: 1, context: this.context }))
    if (!reply.accepted) return showToast(reply.text, this.context)
    // The place was marked before the request, so a user who moved on while the binding was
    // loading is not taken to a further page.
    if (!(await wait(isStillHere()))) return
    const { bind, phone } = reply.record
    // Whoever turns back there has changed their mind.
    const asked =
      bind && phone ? AppRouter.visitPage(this.context, 'verifyDeletion', { phone }) : this.#confirm()
    // Not awaited, so proceed stops being busy once the next step is open and not only when it
    // closes.
    void asked.then(() => this.context.route.close())
  })

  readonly applyWithoutCode = this.once(async wait => {
    const reply = await wait(sendChange(accountDeletion(this.context, '注销成功')))
    // Only a failure is reported here; the farewell and the logout belong to onDone of the change.
    if (!reply.accepted) showToast(reply.text, this.context, alternateToastPosition)
  })

  /** Completes when the user wants to keep the account. */
  async #confirm(): Promise<void> {
    const dialog = this.context.openOver(
      cardRoute({
        build: () => <AccountDeletionConfirmDialog apply={this.applyWithoutCode} />,
        barrierDismissible: false,
        // Going back is refused while the application is running, as it is by the dialog's own
        // button.
        onBack: () => !this.applyWithoutCode.busy,
      }),
    )
    // If no dialog was opened this completes at once, and the notice closes.
    await dialog?.closed
  }
}
