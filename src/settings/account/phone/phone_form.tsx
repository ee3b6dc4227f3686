/*
 * Lays out the form shared by the phone pages: a number, a code with the button that requests it,
 * and a submit button. What is typed and how it is submitted belongs to the SmsFormState passed
 * in, so pages differ by their state, title and button text. Children are placed below the submit
 * button, inside the form.
 */
import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { Button } from '../../../ui/controls/button'
import { Form } from '../../../ui/controls/form'
import { InputBox } from '../../../ui/controls/input_box'
import { SmsCodeButton, SmsCodeInput, SmsPhoneInput } from '../../../ui/controls/sms_form'
import type { SmsFormState } from '../../../ui/controls/sms_form_state'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import styles from './phone_form.module.css'

interface PhoneFormPageProps {
  title: string
  state: SmsFormState
  /** In place of a bound number. */
  shownPhone?: string
  submitText: string
  children?: ReactNode
}

/** A page that asks for a phone and the code sent to it. */
export const PhoneFormPage = observer(function PhoneFormPage(props: PhoneFormPageProps) {
  // A shownPhone changes only the text in the phone field and leaves state.phone as it is. The
  // choice is made with ??, so an empty string is shown as given and only a missing one falls back
  // to the typed number.
  const { title, state, shownPhone, submitText, children } = props
  return (
    <Page title={title}>
      <ScrollArea>
        <Form className={styles.form} onSubmit={() => void state.submit()}>
          <InputBox>
            <SmsPhoneInput
              state={state}
              className={styles.input}
              placeholder="输入手机号"
              value={shownPhone ?? state.phone}
            />
          </InputBox>
          <InputBox>
            <SmsCodeInput state={state} className={styles.input} placeholder="输入验证码" />
            <SmsCodeButton state={state} look="yellow" className={styles.code} />
          </InputBox>
          <Button
            submits
            look="yellow"
            size="large"
            className={styles.submit}
            ready={state.isComplete}
            busy={state.submit.busy}
          >
            {submitText}
          </Button>
          {children}
        </Form>
      </ScrollArea>
    </Page>
  )
})
