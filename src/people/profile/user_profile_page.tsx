import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { PageValues } from '../../app/router/pages'
import { usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { ScrollController } from '../../ui/lists/scroll_controller'
import { ProfileEditButton, ProfileFollowBar } from './profile_follow_bar'
import { ProfileGuideOverlay } from './profile_guide_overlay'
import { ProfileHeader } from './profile_header'
import { ProfileInfo, ProfileSummary } from './profile_info'
import { ProfileMediaGrid } from './profile_media_grid'
import { ProfileMenuState } from './profile_menu_state'
import styles from './user_profile_page.module.css'
import { UserProfilePageState } from './user_profile_page_state'

/** How far the page scrolls until the name in its header has gone. */
const NAME_GONE = 150

/** The public profile of any user. */
export const UserProfilePage = observer(function UserProfilePage(props: PageValues['userProfile']) {
  const state = usePageState(parent => new UserProfilePageState(parent, props))
  const [scroll] = useState(() => new ScrollController())
  if (state.isCancelled)
    return (
      <div className={styles.page}>
        <header className={styles.top}>
          <BackButton onTap={state.closePage} />
        </header>
      </div>
    )
  return (
    <div className={styles.page}>
      <ScrollArea controller={scroll} className={styles.body}>
        <ProfileHeader state={state} />
        {state.unanswered ? (
          <NoNetworkEmptyView onRetry={state.load} />
        ) : (
          <div className={styles.content} aria-busy={!state.user}>
            <ProfileSummary state={state} />
            <ProfileMediaGrid state={state} />
            {state.user && <ProfileInfo state={state} />}
          </div>
        )}
      </ScrollArea>
      <TopBar state={state} scroll={scroll} />
      <footer className={styles.bottom}>
        {state.isSelf ? (
          <ProfileEditButton onTap={state.openEditProfile} />
        ) : (
          <ProfileFollowBar state={state.followBar} />
        )}
      </footer>
      {state.showGuide && <ProfileGuideOverlay />}
    </div>
  )
})

interface TopBarProps {
  state: UserProfilePageState
  scroll: ScrollController
}

/** Floats over the header. It gets a ground, with the name on it, when the header has scrolled away. */
const TopBar = observer(function TopBar({ state, scroll }: TopBarProps) {
  const [isSolid, setSolid] = useState(false)
  useEffect(() => scroll.listen(() => setSolid(scroll.offset > NAME_GONE)), [scroll])
  return (
    <header className={styles.top} data-solid={isSolid || undefined}>
      <BackButton onTap={state.closePage} />
      <span className={styles.title} aria-hidden>
        {state.name}
      </span>
      <IconButton
        className={styles.button}
        icon="user_home_top_share"
        size={33}
        label="分享"
        onTap={state.openShare}
      />
      {!state.isSelf && <MoreButton uid={state.uid} />}
    </header>
  )
})

function BackButton({ onTap }: { onTap: () => void }) {
  return (
    <IconButton className={styles.button} icon="user_home_top_back" size={33} label="返回" onTap={onTap} />
  )
}

const MoreButton = observer(function MoreButton({ uid }: { uid: number }) {
  const menu = usePageState(parent => new ProfileMenuState(parent, uid))
  return (
    <span className={styles.more} data-busy={menu.showMoreMenu.busy || undefined}>
      <IconButton
        className={styles.button}
        icon="user_home_top_more"
        size={33}
        label="更多"
        onTap={menu.showMoreMenu}
      />
    </span>
  )
})
