import { usePageState } from '../platform/pages/page_views'
import { PhonePanel } from './phone_panel'
import { SmsLoginController } from './sms_login_controller'

/** The panel that logs in by phone number and code. */
export function SmsLoginView({ onBack }: { onBack: () => void }) {
  const state = usePageState(parent => new SmsLoginController(parent))
  return <PhonePanel title="验证码登录" state={state} onBack={onBack} />
}
