import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { IconButton } from '../../ui/controls/icon_button'
import { Icon } from '../../ui/pictures/icon'
import { TextLabel } from '../../ui/text_label'
import styles from './profile_info.module.css'
import type { UserProfilePageState } from './user_profile_page_state'

/** Below the header: the way to the private album, the user's own line, and what they have reached. */
export const ProfileSummary = observer(function ProfileSummary({ state }: { state: UserProfilePageState }) {
  const { card, user, canGoLive } = state
  return (
    <div className={styles.summary} data-private={canGoLive || undefined}>
      {canGoLive && (
        <button type="button" className={styles.privateAlbum} onClick={state.openPrivateAlbum}>
          <Icon name="user_homepage_secret_img" fit="cover" label="私密档案" />
        </button>
      )}
      {user?.description && (
        <p className={styles.signature}>
          <span>签名：</span>
          <TextLabel text={user.description} maxLines={2} />
        </p>
      )}
      <p className={styles.counts}>
        <span>
          <b>{user ? card.followersText : '--'}</b>粉丝
        </span>
        <span>
          <b>{user ? card.consumeText : '--'}</b>送出钻石
        </span>
      </p>
    </div>
  )
})

/** What users tell of themselves. */
export const ProfileInfo = observer(function ProfileInfo({ state }: { state: UserProfilePageState }) {
  const { card, uid, isSelf } = state
  return (
    <section className={styles.info}>
      <h2>个人信息</h2>
      <dl className={styles.facts}>
        <Fact label="ID" value={String(uid)}>
          <IconButton
            className={styles.copy}
            icon="copy_account"
            size={15}
            label="复制ID"
            onTap={state.copyUid}
          />
        </Fact>
        <Fact label="学历" value={card.educationText} />
        <Fact label="星座" value={card.constellationText} />
        <Fact label="行业" value={card.professionText} />
        <Fact label="身高" value={card.heightText} />
        <Fact label="现居" value={card.locationText} />
      </dl>
      <h2>{isSelf ? '标签' : 'Ta的标签'}</h2>
      <ul className={styles.tags}>
        {card.tags.map(tag => (
          <li key={tag}>{tag}</li>
        ))}
      </ul>
    </section>
  )
})

function Fact({ label, value, children }: { label: string; value: string; children?: ReactNode }) {
  return (
    <div className={styles.fact}>
      <dt>{label}:</dt>
      <dd>
        <TextLabel text={value} maxLines={2} />
      </dd>
      {children}
    </div>
  )
}
