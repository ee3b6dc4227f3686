import { int, type RecordOf, record } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { SmsSendReply } from './phone_account_net_manager'

export const AccountStatusReply = record({ ...replyStatus, status: int })
export type AccountStatusReply = RecordOf<typeof AccountStatusReply>

/** The account will be deleted; until then its user may take that back. */
const DELETION_PENDING = 2

/** Deleting the account, which ends the session at once and the account after seven days. */
export class AccountDeletionNetManager {
  /** Sends a code to the bound phone. Without its id there is none. */
  static sendCode(context: PageContext): Promise<ServiceReply<SmsSendReply>> {
    const accepts = ({ dm_error, sms_id }: SmsSendReply) => dm_error === 0 && !!sms_id
    return askService('post', 'USER_ACCOUNT_SEND_CODE', SmsSendReply, {
      params: { typ: 1 },
      accepts,
      context,
    })
  }

  /** With the code from the bound phone, where there is one. */
  static applyDeletion(
    context: PageContext,
    proof?: { code: string; smsId: string },
  ): Promise<ServiceReply<ReplyStatus>> {
    const params = proof ? { code: proof.code, sms_id: proof.smsId } : {}
    return askService('post', 'USER_ACCOUNT_APPLY_WRITTENOFF', ReplyStatus, { params, context })
  }

  static loadAccountStatus(): Promise<ServiceReply<AccountStatusReply>> {
    return askService('post', 'USER_ACCOUNT_USER_STATUS', AccountStatusReply)
  }

  static cancelDeletion(context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_ACCOUNT_CANCEL_WRITTENOFF', ReplyStatus, { context })
  }
}

export function isDeletionPending({ status }: AccountStatusReply): boolean {
  return status === DELETION_PENDING
}
