import { observer } from 'mobx-react-lite'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { hostPort } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageContext } from '../../platform/pages/page_views'
import { dialogRoute, type Route } from '../../platform/pages/route'
import { Button } from '../../ui/controls/button'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './honey_friend_invite_dialog.module.css'
import type { HoneyFriendInviteState } from './honey_friend_invite_state'

/** For a first charge, which holds it, or for diamonds. */
export const HoneyFriendDialogStyle = {
  HoneyFriendDialogStyleFirstUp: 0,
  HoneyFriendDialogStyleNormal: 1,
} as const
export type HoneyFriendDialogStyle = (typeof HoneyFriendDialogStyle)[keyof typeof HoneyFriendDialogStyle]

interface HoneyFriendInviteDialogProps {
  anchor: UserInfoModel
  style: HoneyFriendDialogStyle
  state: HoneyFriendInviteState
}

export function showHoneyFriendInviteDialog(
  context: PageContext,
  props: HoneyFriendInviteDialogProps,
): Route | null {
  const build = () => <HoneyFriendInviteDialog {...props} />
  return context.openOver(dialogRoute({ build, duration: 300 }))
}

const HoneyFriendInviteDialog = observer(function HoneyFriendInviteDialog(
  props: HoneyFriendInviteDialogProps,
) {
  const { anchor, style, state } = props
  const dialog = usePageContext()
  const isFirstUp = style === HoneyFriendDialogStyle.HoneyFriendDialogStyleFirstUp
  const ground = localImageUrl(isFirstUp ? 'honey_friend_first_up_bg' : 'honey_friend_normal_bg')
  return (
    <section
      className={styles.card}
      data-first-up={isFirstUp || undefined}
      style={{ backgroundImage: `url(${ground})` }}
      aria-label="蜜友邀请"
    >
      {isFirstUp && (
        <>
          <Icon name="honey_friend_first_up_title" size={[109.5, 30.5]} fit="cover" label="首充蜜友" />
          <p className={styles.offer}>
            首充6元得{hostPort.facts.platform === 'ios' ? 420 : 600}钻石，额外加送该主播蜜友
          </p>
        </>
      )}
      <Avatar url={anchor.portrait} size={90} />
      <p className={styles.name}>{nameOf(anchor)}</p>
      <p className={styles.invitation}>邀请你成为Ta的蜜友</p>
      <p className={styles.promise}>海量私房照一次看个够</p>
      <div className={styles.buttons}>
        <Button look="white" className={styles.button} onTap={() => state.refuse(dialog, anchor, style)}>
          拒绝
        </Button>
        <Button
          className={`${styles.button} ${styles.accept}`}
          busy={state.buy.busy}
          onTap={() => state.accept(dialog, anchor, style)}
        >
          接受
        </Button>
      </div>
    </section>
  )
})
