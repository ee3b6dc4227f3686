import { observer } from 'mobx-react-lite'
import { useNextInSight } from '../../ui/lists/next_in_sight'
import { Icon } from '../../ui/pictures/icon'
import { EmptyShelf } from '../empty_shelf'
import styles from './recharge_levels.module.css'
import { priceText, type RechargeState } from './recharge_state'

/** What can be bought: in a row on a sheet, else three beside each other. */
export const RechargeLevels = observer(function RechargeLevels({ state }: { state: RechargeState }) {
  const { levels, failure, selectedLevel, selectLevel, loadLevels } = state
  const layout = state.options.asSheet ? styles.row : styles.grid
  const row = useNextInSight<HTMLUListElement>()
  if (!levels?.length)
    return <EmptyShelf reason={failure?.text ?? (levels && '暂无可充值的钻石')} onRetry={loadLevels} />
  return (
    <ul ref={row} className={layout} aria-label="充值钻石数">
      {levels.map(level => (
        <li key={level.id}>
          <button
            type="button"
            className={styles.level}
            aria-pressed={level === selectedLevel}
            onClick={() => selectLevel(level)}
          >
            <span className={styles.num}>{level.num}钻石</span>
            <span className={styles.price}>{priceText(level.pay_money ?? 0)}元</span>
            {level === selectedLevel && <Icon name="pay_choose" size={20} className={styles.badge} />}
          </button>
        </li>
      ))}
    </ul>
  )
})
