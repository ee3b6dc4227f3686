import { observer } from 'mobx-react-lite'
import type { MouseEvent } from 'react'
import { AgreementLink } from '../../app/router/agreement_link'
import { rechargeAgreementUrl } from '../../app/router/agreements'
import type { PageValues } from '../../app/router/pages'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { Sheet } from '../../ui/dialogs/sheet'
import { Icon } from '../../ui/pictures/icon'
import { EmptyShelf } from '../empty_shelf'
import styles from './pay_diamond_dialog.module.css'
import { PayDiamondDialogState, priceLabel } from './pay_diamond_dialog_state'

/** Makes the user a broadcaster's close friend for diamonds. */
export const PayDiamondDialog = observer(function PayDiamondDialog(props: PageValues['honeyFriendPurchase']) {
  const state = usePageState(parent => new PayDiamondDialogState(parent, props.anchorUid))
  const closeBesideControls = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button, a')) state.context.route.close()
  }
  return (
    <Sheet title="蜜友充值">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: one more way out beside the back key */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
      <div className={styles.content} onClick={closeBesideControls}>
        <PriceTiles state={state} />
        <footer className={styles.foot}>
          <p className={styles.agreement}>
            已阅读并同意
            <AgreementLink url={rechargeAgreementUrl()}>《用户充值协议》</AgreementLink>
          </p>
          <Button acts busy={state.isBuying} disabled={!state.selected} onTap={state.confirm}>
            确认充值
          </Button>
        </footer>
      </div>
    </Sheet>
  )
})

const PriceTiles = observer(function PriceTiles({ state }: { state: PayDiamondDialogState }) {
  const { prices, failure, selected, select, loadPrices } = state
  if (!prices?.length)
    return <EmptyShelf reason={failure?.text ?? (prices && '暂时不能开通蜜友')} onRetry={loadPrices} />
  return (
    <ul className={styles.tiles} aria-label="开通时长">
      {prices.map(option => (
        <li key={priceLabel(option)}>
          <button
            type="button"
            className={styles.tile}
            aria-pressed={option === selected}
            onClick={() => select(option)}
          >
            <Icon name="money_icon" size={22} label="钻石" />
            {priceLabel(option)}
            {option === selected && <Icon name="diamond_choose" size={20} className={styles.badge} />}
          </button>
        </li>
      ))}
    </ul>
  )
})
