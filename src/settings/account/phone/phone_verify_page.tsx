import type { PageValues } from '../../../app/router/pages'
import { usePageState } from '../../../platform/pages/page_views'
import { maskedDigits } from './masked_phone'
import { PhoneFormPage } from './phone_form'
import { PhoneVerifyPageState } from './phone_verify_page_state'

/** Before another phone takes its place: does the user still have the bound one? */
export function PhoneVerifyPage({ phone }: PageValues['verifyPhone']) {
  const state = usePageState(parent => new PhoneVerifyPageState(parent, phone))
  return <PhoneFormPage title="手机验证" state={state} shownPhone={maskedDigits(phone)} submitText="下一步" />
}
