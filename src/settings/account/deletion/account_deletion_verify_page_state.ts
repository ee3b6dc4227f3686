/*
 * Sets up the shared SMS form for a deletion, where the phone is given and only the code is typed.
 * sendCode supplies the request for a code, and submit hands the typed code and the id of its
 * message to accountDeletion, which ends the session on success.
 */
import { AccountDeletionNetManager } from '../../../net/account/account_deletion_net_manager'
import type { SmsSendReply } from '../../../net/account/phone_account_net_manager'
import type { ServiceReply } from '../../../net/service_reply'
import type { PageContext, PageState } from '../../../platform/pages/page_state'
import { CODE_LENGTH, SmsFormState } from '../../../ui/controls/sms_form_state'
import { accountDeletion } from './account_deletion'

/** A code from the bound phone deletes the account. */
export class AccountDeletionVerifyPageState extends SmsFormState {
  constructor(parent: PageState | PageContext, boundPhone: string) {
    super(parent, {
      boundPhone,
      // The number is not typed here, so there is nothing to check.
      fitsPhone: () => true,
      fitsForm: (_, code) => code.length === CODE_LENGTH,
      idleLabel: '发验证码',
      countingLabel: seconds => `${seconds}s`,
      seconds: 60,
      countsFromTap: true,
    })
  }

  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    return AccountDeletionNetManager.sendCode(this.context)
  }

  readonly submit = this.handIn(({ code, id }) =>
    accountDeletion(this.context, '您的帐号已注销', { code, smsId: id ?? '' }),
  )
}
