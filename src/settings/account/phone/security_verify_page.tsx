/*
 * Draws the form of SecurityVerifyPageState as a sheet. The inputs and the code button get the
 * state itself, and sending the form calls its submit. As an observer the sheet follows the state:
 * the clear button, the failure text and the readiness of the submit button come from its fields.
 */
import { observer } from 'mobx-react-lite'
import { usePageState } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { Form } from '../../../ui/controls/form'
import { IconButton } from '../../../ui/controls/icon_button'
import { InputBox } from '../../../ui/controls/input_box'
import { SmsCodeButton, SmsCodeInput, SmsPhoneInput } from '../../../ui/controls/sms_form'
import { Sheet } from '../../../ui/dialogs/sheet'
import { Icon } from '../../../ui/pictures/icon'
import form from './phone_form.module.css'
import styles from './security_verify_page.module.css'
import { SecurityVerifyPageState } from './security_verify_page_state'

/** A sheet that asks for any phone at hand and the code sent to it. */
export const SecurityVerifyPage = observer(function SecurityVerifyPage() {
  const state = usePageState(parent => new SecurityVerifyPageState(parent))
  // The promise of submit is dropped, since its outcome comes back through verifyFailed and busy.
  // The alert paragraph stands there even while it is empty: screen readers announce text that is
  // put into an alert they already know.
  return (
    <Sheet title="安全验证">
      <Form className={styles.form} onSubmit={() => void state.submit()}>
        <p className={styles.request}>请输入您的手机号及验证码进行安全验证</p>
        <p className={styles.notice}>本次验证仅用于安全验证 不用于手机号绑定</p>
        <InputBox>
          <SmsPhoneInput state={state} className={form.input} placeholder="输入手机号" />
          {state.phone && (
            <IconButton
              icon="del_phone_num"
              size={16}
              label="清除手机号"
              onTap={() => {
                // An empty phone also takes this button away, and the form's rule wants a phone
                // that is not empty.
                state.phone = ''
              }}
            />
          )}
        </InputBox>
        <InputBox>
          <SmsCodeInput state={state} className={form.input} placeholder="输入验证码" />
          <SmsCodeButton state={state} look="yellow" className={form.code} />
        </InputBox>
        <p className={styles.failure} role="alert">
          {state.verifyFailed && (
            <>
              <Icon name="verify_phone_tip" size={12} />
              验证不通过
            </>
          )}
        </p>
        <Button
          submits
          look="yellow"
          size="large"
          className={styles.submit}
          ready={state.isComplete}
          busy={state.submit.busy}
        >
          提交
        </Button>
      </Form>
    </Sheet>
  )
})
