import { observer } from 'mobx-react-lite'
import { Wallet } from '../../app/session/wallet'
import { useSeen } from '../../platform/pages/tap_guard'
import { usersOwn } from '../../platform/shared'
import { Button } from '../../ui/controls/button'
import { DropDownSelector } from '../../ui/controls/drop_down_selector'
import { Icon } from '../../ui/pictures/icon'
import styles from './gift_panel_bottom_bar.module.css'
import type { OpenPanelState } from './open_panel_state'

/** What the user has, what a tap costs, and the way to send it. */
export const GiftPanelBottomBar = observer(function GiftPanelBottomBar({ state }: { state: OpenPanelState }) {
  const { sender } = state.panel
  const { cost } = state.choice
  const { gold } = usersOwn(Wallet)
  return (
    <footer className={styles.bar}>
      <Icon name="money_icon" size={20} label="钻石余额" />
      <div className={styles.balance}>
        <span className={styles.gold}>{gold ?? '--'}</span>
        {cost > 0 && (
          <span className={styles.cost} data-short={(gold !== null && gold < cost) || undefined}>
            本次{cost}
          </span>
        )}
      </div>
      <button type="button" className={styles.recharge} data-reach onClick={() => void sender.openRecharge()}>
        充值
      </button>
      <SendArea state={state} />
    </footer>
  )
})

const SendArea = observer(function SendArea({ state }: { state: OpenPanelState }) {
  const { choice, combo, sendOneAndClose } = state
  // A web page has brought the panel, perhaps in the middle of a game of quick taps.
  const isSeen = useSeen(1000) || !choice.only
  return (
    <div className={styles.send}>
      {choice.isBatch && (
        <DropDownSelector
          label={`数量 ${choice.count}`}
          items={choice.counts.map(value => ({
            value,
            view: <CountItem count={value} />,
            label: String(value),
          }))}
          value={choice.count}
          onChanged={count => {
            choice.giftCount = count
          }}
          menuStyle={{ background: '#26272f', color: '#fff' }}
        >
          <span className={styles.count}>{choice.count}</span>
        </DropDownSelector>
      )}
      <Button
        className={styles.button}
        disabled={!choice.canSend || !isSeen}
        busy={sendOneAndClose.busy}
        acts
        onTap={() => void combo.send()}
      >
        发送
      </Button>
    </div>
  )
})

/** Those with an effect of their own have a badge. */
function CountItem({ count }: { count: number }) {
  const badge = count === 1314 ? 'gift_special' : count >= 188 && 'gift_special2'
  return (
    <span className={styles.item}>
      {count}
      {badge && <Icon name={badge} size={[30, 14]} />}
    </span>
  )
}
