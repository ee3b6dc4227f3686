import type { PageContext, PageState } from '../platform/pages/page_state'
import { CODE_LENGTH, PHONE_LENGTH, SmsFormState } from '../ui/controls/sms_form_state'

/** What the two phone panels of the login page share. Their button always sends: the service judges the form. */
export abstract class PhoneLoginController extends SmsFormState {
  constructor(parent: PageState | PageContext) {
    super(parent, {
      fitsPhone: phone => phone.length === PHONE_LENGTH,
      fitsForm: (phone, code) => phone.length === PHONE_LENGTH && code.length === CODE_LENGTH,
      idleLabel: '发验证码',
      countingLabel: String,
      seconds: 60,
      countsFromTap: true,
    })
  }
}
