import { PayMethod } from '../../net/money/payment_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { ArrowIcon } from '../../ui/controls/settings_row_item'
import { Sheet, showSheet } from '../../ui/dialogs/sheet'
import { Icon } from '../../ui/pictures/icon'
import styles from './pay_method.module.css'
import type { RechargeState } from './recharge_state'

const METHODS = [
  { method: PayMethod.wechat, name: '微信支付', icon: 'py_wxi' },
  { method: PayMethod.alipay, name: '支付宝支付', icon: 'pay_zfb' },
]

/** How the confirm button pays, and the way to the others. An iPhone has no choice. */
export function PayMethodBlock({ state }: { state: RechargeState }) {
  if (state.payMethod === PayMethod.apple) return null
  return (
    <section aria-label="支付方式">
      <h3 className={styles.title}>支付方式</h3>
      <div className={styles.row}>
        <Icon name="py_wxi" size={26} />
        <span className={styles.name}>微信支付</span>
        <button type="button" className={styles.more} data-reach onClick={() => void payOtherwise(state)}>
          更多支付方式
          <ArrowIcon size={16} />
        </button>
      </div>
    </section>
  )
}

/** A tap on a way pays by it at once. */
async function payOtherwise(state: RechargeState): Promise<void> {
  const method = await choosePayMethod(state.context)
  if (method !== undefined) state.confirm(method)
}

async function choosePayMethod(context: PageContext): Promise<PayMethod | undefined> {
  return showSheet<PayMethod>(context, route => (
    <Sheet title="支付方式">
      <div className={styles.methods}>
        {METHODS.map(({ method, name, icon }) => (
          <button key={method} type="button" className={styles.method} onClick={() => route.close(method)}>
            <Icon name={icon} size={26} />
            {name}
          </button>
        ))}
      </div>
    </Sheet>
  ))?.closed
}
