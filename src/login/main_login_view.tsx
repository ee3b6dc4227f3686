import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { AppRouter } from '../app/router/app_router'
import { AuditSwitch } from '../app/session/audit_switch'
import { shared } from '../platform/shared'
import { ProgressRing } from '../ui/controls/progress_ring'
import { ArrowIcon } from '../ui/controls/settings_row_item'
import { localAssetImage } from '../ui/pictures/network_image'
import { AgreementLine } from './agreement_line'
import type { LoginBasePageState } from './login_base_page_state'
import styles from './main_login_view.module.css'

/** The first panel of the login page: every way to log in that this phone has. */
export const MainLoginView = observer(function MainLoginView({ state }: { state: LoginBasePageState }) {
  const { controller, logins } = state
  const { ownNumber, otherWays } = controller
  const reviewing = shared(AuditSwitch).reviewing ?? false
  return (
    <div className={styles.view}>
      <header className={styles.head}>
        {localAssetImage('login_logo', { width: 77.5, height: 77.5 })}
        <h1 className={styles.title}>星澜直播</h1>
      </header>
      {controller.offersEnvironments && (
        <PillButton look="environment" onTap={() => AppRouter.openPage(state.context, '/environment')}>
          切换环境
        </PillButton>
      )}
      {ownNumber && (
        <p className={styles.number}>
          本机号码
          <span className={styles.divider} />
          <span className={styles.phone}>{ownNumber.phone}</span>
        </p>
      )}
      {ownNumber ? (
        <PillButton busy={logins.jverify.busy} onTap={() => state.startLogin('jverify')}>
          一键登录
        </PillButton>
      ) : (
        <PillButton onTap={() => state.startLogin('phone')}>手机登录</PillButton>
      )}
      {reviewing && otherWays?.apple && (
        <PillButton look="apple" busy={logins.apple.busy} onTap={() => state.startLogin('apple')}>
          {localAssetImage('login_apple', { width: 37.5, height: 37.5 })}
          通过Apple登录
        </PillButton>
      )}
      {ownNumber && (
        <button type="button" className={styles.otherNumber} onClick={() => state.startLogin('phone')}>
          其他手机号码登录
          <ArrowIcon size={20} />
        </button>
      )}
      <OtherWaysRow state={state} reviewing={reviewing} />
      <AgreementLine controller={controller} refusals={state.refusals} />
    </div>
  )
})

function PillButton(props: {
  look?: 'apple' | 'environment'
  busy?: boolean
  onTap: () => void
  children: ReactNode
}) {
  const { look, busy = false, onTap, children } = props
  return (
    <button type="button" className={styles.pill} data-look={look} aria-busy={busy} onClick={onTap}>
      {busy && <ProgressRing size={18} stroke={2} />}
      {children}
    </button>
  )
}

const OTHER_WAYS = [
  { way: 'wechat', type: 'wx', name: '微信登录' },
  { way: 'qq', type: 'qq', name: 'QQ登录' },
  { way: 'apple', type: 'apple', name: 'Apple登录' },
] as const

/** It keeps its place until the host has told what there is, so that the buttons above do not jump. */
const OtherWaysRow = observer(function OtherWaysRow(props: {
  state: LoginBasePageState
  reviewing: boolean
}) {
  const { controller, logins, startLogin } = props.state
  const { otherWays, hasOtherWays } = controller
  if (otherWays && !hasOtherWays) return null
  return (
    <div className={styles.otherWays}>
      {OTHER_WAYS.filter(({ way }) => otherWays?.[way] && !(way === 'apple' && props.reviewing)).map(
        ({ type, name }) => (
          <button
            key={type}
            type="button"
            className={styles.otherWay}
            aria-label={name}
            aria-busy={logins[type].busy}
            onClick={() => startLogin(type)}
          >
            {localAssetImage(`login_${type}`, { width: 37.5, height: 37.5 })}
            {logins[type].busy && <ProgressRing size={46} stroke={2} />}
          </button>
        ),
      )}
    </div>
  )
})
