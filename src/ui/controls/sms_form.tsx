import { observer } from 'mobx-react-lite'
import { type ComponentProps, type KeyboardEvent, useEffect, useRef } from 'react'
import { Button, type ButtonProps } from './button'
import { takeKeyboard } from './focus_in_place'
import { CODE_LENGTH, codeDigits, PHONE_LENGTH, phoneDigits, type SmsFormState } from './sms_form_state'
import { TextField } from './text_field'

type FieldProps = { state: SmsFormState; value?: string } & Pick<
  ComponentProps<'input'>,
  'className' | 'placeholder' | 'ref'
>

/** `value` shows a text of its own in place of a bound number. */
export const SmsPhoneInput = observer(function SmsPhoneInput({ state, ...look }: FieldProps) {
  // Whom Enter leads on to the code needs one.
  const askForCode = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.key === 'Enter' && !event.nativeEvent.isComposing && !state.code) void state.requestCode()
  }
  return (
    <TextField
      type="tel"
      inputMode="numeric"
      autoComplete="tel-national"
      enterKeyHint="next"
      aria-label="手机号"
      disabled={state.phoneLocked}
      value={state.phone}
      maxLength={PHONE_LENGTH}
      clean={phoneDigits}
      {...look}
      onTyped={text => {
        state.phone = text
      }}
      onKeyDown={askForCode}
    />
  )
})

/** Takes the keyboard when a code has been sent. */
export const SmsCodeInput = observer(function SmsCodeInput({ state, ...look }: Omit<FieldProps, 'ref'>) {
  const field = useRef<HTMLInputElement>(null)
  const { sentCount } = state
  const shownCount = useRef(sentCount)
  useEffect(() => {
    if (sentCount > shownCount.current) takeKeyboard(field.current)
    shownCount.current = sentCount
  }, [sentCount])
  return (
    <TextField
      ref={field}
      type="text"
      inputMode="numeric"
      pattern="[0-9]*"
      autoComplete="one-time-code"
      enterKeyHint="done"
      aria-label="验证码"
      value={state.code}
      maxLength={CODE_LENGTH}
      clean={codeDigits}
      {...look}
      onTyped={text => {
        state.code = text
      }}
    />
  )
})

/** Sends the code, and then counts down. */
export const SmsCodeButton = observer(function SmsCodeButton({
  state,
  ...look
}: { state: SmsFormState } & Pick<ButtonProps, 'look' | 'className'>) {
  return (
    <Button
      {...look}
      size="small"
      ready={state.canRequestCode}
      busy={state.isSending && state.secondsLeft === 0}
      label={state.secondsLeft > 0 ? `${state.secondsLeft}秒后可重新获取验证码` : undefined}
      onTap={() => void state.requestCode()}
    >
      {state.codeButtonLabel}
    </Button>
  )
})
