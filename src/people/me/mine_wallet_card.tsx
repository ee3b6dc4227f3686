import { Button } from '../../ui/controls/button'
import styles from './mine_wallet_card.module.css'

interface MineWalletCardProps {
  /** Diamonds; null as long as nobody knows. */
  balance: number | null
  onRecharge: () => void
}

export function MineWalletCard({ balance, onRecharge }: MineWalletCardProps) {
  return (
    <section className={styles.card} aria-label="钱包">
      <div>
        <h2 className={styles.title}>钱包余额</h2>
        <p className={styles.balance}>
          <strong>{balance ?? '--'}</strong>
          钻石
        </p>
      </div>
      <Button size="small" className={styles.recharge} onTap={onRecharge}>
        去充值
      </Button>
    </section>
  )
}
