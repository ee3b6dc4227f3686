import { observer } from 'mobx-react-lite'
import { focusInPlace } from '../ui/controls/focus_in_place'
import { ProgressRing } from '../ui/controls/progress_ring'
import { SmsCodeButton, SmsCodeInput, SmsForm, SmsPhoneInput } from '../ui/controls/sms_form'
import { localAssetImage } from '../ui/pictures/network_image'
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
  const { busy } = state.submit
  return (
    <SmsForm state={state} className={styles.panel}>
      <button type="button" className={styles.back} aria-label="返回" onClick={onBack}>
        {localAssetImage('nav_white_back', { width: 20, height: 20 })}
      </button>
      <h1 className={styles.title}>{title}</h1>
      <div className={styles.row}>
        <span className={styles.prefix}>+86</span>
        <SmsPhoneInput state={state} className={styles.input} placeholder="请输入手机号" ref={focusInPlace} />
      </div>
      <div className={styles.row}>
        <span>验证码</span>
        <SmsCodeInput state={state} className={styles.input} placeholder="请输入验证码" />
        <SmsCodeButton state={state} className={styles.codeButton} />
      </div>
      <button
        type="submit"
        className={styles.submit}
        data-ready={state.isComplete || undefined}
        aria-busy={busy}
      >
        {busy && <ProgressRing size={18} stroke={2} />}
        登录
      </button>
      {notice && <p className={styles.notice}>{notice}</p>}
    </SmsForm>
  )
})
