import { AccountDeletionNetManager } from '../../../net/account/account_deletion_net_manager'
import type { SmsSendReply } from '../../../net/account/phone_account_net_manager'
import type { ServiceReply } from '../../../net/service_reply'
import type { PageContext, PageState } from '../../../platform/page_state'
import { CODE_LENGTH, SmsFormState } from '../../../ui/controls/sms_form_state'
import { applyDeletion } from './apply_deletion'

/** A code from the bound phone deletes the account. */
export class AccountDeletionVerifyPageState extends SmsFormState {
  constructor(parent: PageState | PageContext, boundPhone: string) {
    super(parent, {
      boundPhone,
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

  readonly submit = this.once(async wait => {
    if (!this.isComplete) return
    const proof = { code: this.code, smsId: this.loadCodeId() }
    await wait(applyDeletion(this.context, { farewell: '您的帐号已注销', proof }))
  })
}
