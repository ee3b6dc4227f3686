import { observer } from 'mobx-react-lite'
import { AgreementLink } from '../../app/router/agreement_link'
import { rechargeAgreementUrl } from '../../app/router/agreements'
import { AppRouter } from '../../app/router/app_router'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Page } from '../../ui/page_bar'
import { PayMethodBlock } from '../recharge/pay_method'
import { RechargeLevels } from '../recharge/recharge_levels'
import { RechargeState } from '../recharge/recharge_state'
import styles from './wallet_page.module.css'

const SERVICE_WECHAT: string = import.meta.env.VITE_SERVICE_WECHAT

/** What the user owns, where more of it is bought, and the way to the bill. */
export const WalletPage = observer(function WalletPage() {
  const state = usePageState(parent => new RechargeState(parent, { asSheet: false }))
  return (
    <Page
      title="钱包"
      actions={
        <Button look="plain" className={styles.bill} onTap={() => AppRouter.openPage(state.context, 'bill')}>
          账单
        </Button>
      }
    >
      <ScrollArea>
        <div className={styles.body}>
          <section className={styles.card}>
            <h2>我的钻石</h2>
            <strong>{state.balance ?? '--'}</strong>
            {state.isBalanceMissing && (
              <Button look="white" size="small" className={styles.refresh} onTap={state.loadBalance}>
                刷新
              </Button>
            )}
          </section>
          <RechargeLevels state={state} />
          <PayMethodBlock state={state} />
          <Button size="large" onTap={() => state.confirm()}>
            确认充值
          </Button>
          <p className={styles.agreement}>
            已阅读并同意
            <AgreementLink url={rechargeAgreementUrl()}>《用户充值协议》</AgreementLink>
          </p>
          <div className={styles.notice}>
            <p>未成年用户在星澜直播进行充值，必须得到家长或其他监护人同意！</p>
            <p>客服微信：{SERVICE_WECHAT}</p>
          </div>
        </div>
      </ScrollArea>
    </Page>
  )
})
