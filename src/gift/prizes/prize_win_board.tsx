import type { PrizeReward } from '../../live/room_messages'
import { nameOf } from '../../models/user_info_model'
import { Icon } from '../../ui/pictures/icon'
import styles from './prizes.module.css'

/** Congratulates on what a gift has won. A tap anywhere closes it. */
export function PrizeWinBoard({ reward, onTap }: { reward: PrizeReward; onTap: () => void }) {
  const { gift_name, sender } = reward
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its button does the same
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className={styles.board} onClick={onTap}>
      <Icon name="win_board_top_bg" className={styles.top} />
      <p className={styles.winner}>恭喜{sender ? nameOf(sender) : '您'}</p>
      <p className={styles.gift}>
        {'赠送  '}
        <span className={styles.giftName}>{gift_name}</span>
        {'  获得'}
      </p>
      <p className={styles.reward}>
        <Icon name="win_boarddiamond_icon" size={40} /> {reward.reward}
      </p>
      <button type="button" className={styles.close}>
        <Icon name="win_board_button" size={[192, 46]} />
        <span>关闭</span>
      </button>
    </div>
  )
}
