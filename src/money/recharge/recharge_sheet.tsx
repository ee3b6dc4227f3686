import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { Sheet } from '../../ui/dialogs/sheet'
import { Icon } from '../../ui/pictures/icon'
import { PayMethodBlock } from './pay_method'
import { RechargeLevels } from './recharge_levels'
import styles from './recharge_sheet.module.css'
import { type RechargeOptions, RechargeState } from './recharge_state'

/** Buys diamonds without leaving the page or the live room below. */
export const RechargeSheet = observer(function RechargeSheet(options: Omit<RechargeOptions, 'asSheet'>) {
  const state = usePageState(parent => new RechargeState(parent, { ...options, asSheet: true }))
  return (
    <Sheet title="充值">
      <div className={styles.content}>
        <RechargeLevels state={state} />
        <PayMethodBlock state={state} />
        <footer className={styles.foot}>
          <span className={styles.balance}>
            余额：<strong>{state.balance ?? '--'}</strong>
            <Icon name="money_icon" size={16} label="钻石" />
            {state.isBalanceMissing && (
              <Button look="outline" size="small" onTap={state.loadBalance}>
                刷新
              </Button>
            )}
          </span>
          <Button onTap={() => state.confirm()}>确认充值</Button>
        </footer>
      </div>
    </Sheet>
  )
})
