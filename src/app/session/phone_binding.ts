import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent } from '../../base/events'
import { PhoneAccountNetManager, type SmsCheckReply } from '../../net/account/phone_account_net_manager'
import type { PhoneBindStatusReply } from '../../net/account/phone_bind_status_reply'
import type { Change } from '../../net/changes'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import type { TypedCode } from '../../ui/controls/sms_form_state'
import { UserManager } from './user_manager'

/** Binds a phone to the account: the passed check of its code is the binding. Every page hears of it. */
export function phoneBinding(
  { phone, code, id }: TypedCode,
  context: PageContext,
): Change<SmsCheckReply, PhoneBindStatusReply> {
  return {
    about: 'phone',
    send: () => PhoneAccountNetManager.checkSmsCode(code, phone, id, context),
    ask: () => PhoneAccountNetManager.loadPhoneBindStatus({ action: 1, context }),
    isDone: status => status.bind && status.phone === phone,
    onDone: () => {
      void shared(UserManager).saveBindState()
      AppEventBus.fire(new PhoneBoundEvent(phone))
    },
  }
}
