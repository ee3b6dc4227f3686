import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import { ArrowIcon } from '../../ui/controls/settings_row_item'
import { GenderIcon } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import styles from './mine_page_header.module.css'
import type { MinePageState } from './mine_page_state'

/** Who the user is, how many people they follow and are followed by, and the way to their noble rank. */
export const MinePageHeader = observer(function MinePageHeader({ state }: { state: MinePageState }) {
  const { user, followingCount, fansCount } = state
  return (
    <header className={styles.header}>
      <div className={styles.names}>
        <Avatar url={user?.portrait} size={60} label="我的主页" onTap={state.openOwnProfile}>
          <span className={styles.gender}>
            <GenderIcon user={user} />
          </span>
        </Avatar>
        <div className={styles.name}>
          <h1 className={styles.nick}>{user?.nick}</h1>
          <p className={styles.id}>星澜号：{user?.id}</p>
        </div>
      </div>
      <div
        className={styles.counts}
        style={{ '--digits': `${followingCount}${fansCount}`.length } as CSSProperties}
      >
        <CountItem label="关注" count={followingCount} onTap={() => state.openRelation('followings')} />
        <span className={styles.divider} />
        <CountItem label="粉丝" count={fansCount} onTap={() => state.openRelation('fans')} />
        <button type="button" className={styles.edit} data-reach onClick={state.openEditProfile}>
          编辑个人资料
          <ArrowIcon size={16} />
        </button>
      </div>
      <NobleStrip onTap={state.openNoble} />
    </header>
  )
})

function CountItem({ label, count, onTap }: { label: string; count: number; onTap: () => void }) {
  return (
    <button type="button" className={styles.count} data-reach onClick={onTap}>
      <strong>{count}</strong>
      {label}
    </button>
  )
}

function NobleStrip({ onTap }: { onTap: () => void }) {
  return (
    <div className={styles.noble}>
      <Icon name="me_noble_bg" className={styles.nobleGround} fit="fill" />
      <div>
        <h2 className={styles.nobleTitle}>
          <Icon name="me_page_crown" size={[27, 24]} />
          贵族特权
        </h2>
        <p className={styles.nobleText}>点亮会员标志，享受专属特选</p>
      </div>
      <button type="button" className={styles.privilege} aria-label="查看特权" onClick={onTap}>
        <Icon name="me_page_privilege" size={[67.5, 27]} />
      </button>
    </div>
  )
}
