import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/pages/page_views'
import { LoginBackgroundVideo } from './login_background_video'
import styles from './login_base_page.module.css'
import { LoginBasePageState } from './login_base_page_state'
import { LoginBindPhoneView } from './login_bind_phone_view'
import { MainLoginView } from './main_login_view'
import { SmsLoginView } from './sms_login_view'

/** Where everybody arrives who is not logged in. */
export const LoginBasePage = observer(function LoginBasePage() {
  const state = usePageState(parent => new LoginBasePageState(parent))
  return (
    <main className={styles.page}>
      <LoginBackgroundVideo />
      <div className={styles.panel} data-visible={state.panelVisible || undefined}>
        <Panel state={state} />
      </div>
    </main>
  )
})

const Panel = observer(function Panel({ state }: { state: LoginBasePageState }) {
  const back = () => state.showPanel()
  if (state.pageType === 'phone') return <SmsLoginView onBack={back} />
  if (state.pageType === 'bind') return <LoginBindPhoneView onBack={back} />
  return <MainLoginView state={state} />
})
