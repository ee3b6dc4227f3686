import { PHONE_LENGTH } from '../../../ui/controls/sms_form_state'

/** A number that only its owner recognises. One of another length is shown as it is. */
export function maskedDigits(phone: string): string {
  return phone.length === PHONE_LENGTH ? `${phone.slice(0, 3)}******${phone.slice(-2)}` : phone
}

/** As above, with the country's prefix. */
export function maskedPhone(phone: string): string {
  return phone.length === PHONE_LENGTH ? `+86  ${maskedDigits(phone)}` : phone
}
