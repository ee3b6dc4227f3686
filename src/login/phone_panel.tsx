import { observer } from 'mobx-react-lite'
import { Button } from '../ui/controls/button'
import { takeKeyboard } from '../ui/controls/focus_in_place'
import { Form } from '../ui/controls/form'
import { IconButton } from '../ui/controls/icon_button'
import { SmsCodeButton, SmsCodeInput, SmsPhoneInput } from '../ui/controls/sms_form'
import type { PhoneLoginController } from './phone_login_controller'
import styles from './phone_panel.module.css'

interface PhonePanelProps {
  title: string
  notice?: string
  state: PhoneLoginController
  onBack: () => void
}

/** Phone number and code on the moving ground of the login page. */
export const PhonePanel = observer(function PhonePanel({ title, notice, state, onBack }: PhonePanelProps) {
  return (
    <Form onSubmit={() => void state.submit()} className={styles.panel}>
      <IconButton className={styles.back} icon="nav_white_back" size={20} label="返回" onTap={onBack} />
      <h1 className={styles.title}>{title}</h1>
      <div className={styles.row}>
        <span className={styles.prefix}>+86</span>
        <SmsPhoneInput state={state} className={styles.input} placeholder="请输入手机号" ref={takeKeyboard} />
      </div>
      <div className={styles.row}>
        <span>验证码</span>
        <SmsCodeInput state={state} className={styles.input} placeholder="请输入验证码" />
        <SmsCodeButton state={state} className={styles.codeButton} />
      </div>
      <Button
        submits
        acts
        size="large"
        className={styles.submit}
        ready={state.isComplete}
        busy={state.submit.busy}
      >
        登录
      </Button>
      {notice && <p className={styles.notice}>{notice}</p>}
    </Form>
  )
})
