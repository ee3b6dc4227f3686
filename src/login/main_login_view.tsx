import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { AuditSwitch } from '../app/session/audit_switch'
import { shared } from '../platform/shared'
import { Button } from '../ui/controls/button'
import { ProgressRing } from '../ui/controls/progress_ring'
import { ArrowIcon } from '../ui/controls/settings_row_item'
import { Icon } from '../ui/pictures/icon'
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
        <Icon name="login_logo" size={77.5} />
        <h1 className={styles.title}>星澜直播</h1>
      </header>
      {controller.offersEnvironments && (
        <Button
          size="large"
          className={`${styles.pill} ${styles.environment}`}
          onTap={() => AppRouter.openPage(state.context, '/environment')}
        >
          切换环境
        </Button>
      )}
      {ownNumber && (
        <p className={styles.number}>
          本机号码
          <span className={styles.divider} />
          <span className={styles.phone}>{ownNumber.phone}</span>
        </p>
      )}
      {ownNumber ? (
        <Button
          key="jverify"
          size="large"
          className={styles.pill}
          busy={logins.jverify.busy}
          onTap={() => state.startLogin('jverify')}
        >
          一键登录
        </Button>
      ) : (
        <Button key="phone" size="large" className={styles.pill} onTap={() => state.startLogin('phone')}>
          手机登录
        </Button>
      )}
      {reviewing && otherWays.apple && (
        <Button
          look="white"
          size="large"
          className={styles.pill}
          busy={logins.apple.busy}
          onTap={() => state.startLogin('apple')}
        >
          <Icon name="login_apple" size={37.5} />
          通过Apple登录
        </Button>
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
  if (!hasOtherWays) return null
  return (
    <div className={styles.otherWays}>
      {OTHER_WAYS.filter(({ way }) => otherWays[way] && !(way === 'apple' && props.reviewing)).map(
        ({ type, name }) => (
          <button
            key={type}
            type="button"
            className={styles.otherWay}
            aria-label={name}
            data-reach
            aria-busy={logins[type].busy}
            onClick={() => startLogin(type)}
          >
            <Icon name={`login_${type}`} size={37.5} />
            {logins[type].busy && <ProgressRing size={46} stroke={2} />}
          </button>
        ),
      )}
    </div>
  )
})
