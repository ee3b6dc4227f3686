import { usePageState } from '../platform/pages/page_views'
import { LoginBindPhoneController } from './login_bind_phone_controller'
import { PhonePanel } from './phone_panel'

/** The panel that asks a user without a phone number for one. */
export function LoginBindPhoneView({ onBack }: { onBack: () => void }) {
  const state = usePageState(parent => new LoginBindPhoneController(parent))
  return <PhonePanel title="绑定手机号" notice="应国家政策要求，请绑定手机号" state={state} onBack={onBack} />
}
