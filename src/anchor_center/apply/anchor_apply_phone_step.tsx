import { observer } from 'mobx-react-lite'
import { Button } from '../../ui/controls/button'
import { Form } from '../../ui/controls/form'
import { SmsCodeButton, SmsCodeInput, SmsPhoneInput } from '../../ui/controls/sms_form'
import styles from './anchor_apply_phone_step.module.css'
import type { AnchorApplyPhoneStepState } from './anchor_apply_phone_step_state'

/** Asks for the applicant's phone and the code sent to it. */
export const AnchorApplyPhoneStep = observer(function AnchorApplyPhoneStep({
  state,
}: {
  state: AnchorApplyPhoneStepState
}) {
  return (
    <Form className={styles.form} onSubmit={() => void state.submit()}>
      <div className={styles.row}>
        <span className={styles.label}>手机号码</span>
        <SmsPhoneInput state={state} className={styles.input} placeholder="请输入手机号" />
      </div>
      <div className={styles.row}>
        <span className={styles.label}>验证码</span>
        {state.isProven ? (
          '已验证'
        ) : (
          <>
            <SmsCodeInput state={state} className={styles.input} placeholder="请输入验证码" />
            <SmsCodeButton state={state} look="accent" className={styles.code} />
          </>
        )}
      </div>
      <Button submits look="accent" className={styles.next} ready={state.isComplete} busy={state.submit.busy}>
        下一步
      </Button>
    </Form>
  )
})
