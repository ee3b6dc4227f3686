/*
 * Holds which home tab is shown and which tab pages are mounted, and starts the work that comes
 * with the home page: the profile, the invite banners, the conversations, a forgotten live and the
 * startup popups. A tab change goes through `selectTab`, which updates the state, the route and
 * the shared holder before it tells the event bus and the statistics.
 */
import { observable } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { DiscoveryVisibleEvent, HomeTabChangedEvent, UserLoginEvent } from '../../base/events'
import { LoginBridge } from '../../channels/login_bridge'
import { askUntilHeard } from '../../net/service_reply'
import { withCode } from '../../platform/host/connectivity'
import { nativeLogInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { AppContextHolder, CurrentTabHolder } from '../router/app_context_holder'
import { InviteBanners } from '../router/invite_banners'
import { LiveCloser } from '../session/live_closer'
import { MessageController } from '../session/message_controller'
import { OwnProfile } from '../session/own_profile'
import { UserManager } from '../session/user_manager'

/** The tabs' keys, in their order. */
export const homeTabKeys = ['live', 'discovery', 'conversations', 'mine'] as const
export type HomeTabKey = (typeof homeTabKeys)[number]

export class HomeMainPageState extends PageState {
  /**
   * Gets its first key from `selectTab`; the tab shown at the start is known only to `shownTab`
   * and the route.
   */
  readonly tab = new CurrentTabHolder()
  @observable accessor shownTab: HomeTabKey
  /** The tabs whose pages are mounted: each is built when it is first shown, and stays. */
  readonly builtTabs = observable.set<HomeTabKey>()

  constructor(parent: PageState | PageContext, initialTab: HomeTabKey) {
    super(parent)
    this.shownTab = initialTab
    this.builtTabs.add(initialTab)
  }

  protected override start(): void {
    nativeLogInfo('lorvan == HomeMainPageState init')
    this.context.route.part = this.shownTab
    LoginBridge.notifyLogin()
    if (shared(UserManager).hasPositiveUid()) {
      void this.#loadProfile()
      void usersOwn(InviteBanners).load()
    }
    void usersOwn(LiveCloser).closeForgotten()
    this.reloadConversations()
    const load = () => import('./startup_popups')
    this.own(
      withCode(load, ({ runStartupPopups }) => {
        // The code may arrive after the page has ended, and then no popup may start.
        if (this.alive) void this.once(wait => runStartupPopups(this.context, wait))()
      }),
    )
    shared(AppContextHolder).hold(this.context, this.tab)
    this.#trackVisit()
  }

  readonly #loadProfile = this.latest(async wait => {
    await askUntilHeard(wait, () => usersOwn(OwnProfile).load(this.context))
  })

  protected override release(): void {
    nativeLogInfo('lorvan == HomeMainPageState dispose')
  }

  readonly selectTab = (index: number): void => {
    const key = homeTabKeys[index]
    // An index outside the four keys changes nothing and announces nothing.
    if (!key) return
    this.shownTab = key
    this.context.route.part = key
    this.builtTabs.add(key)
    this.tab.currentTab = key
    // Fired at every selection, so going from `conversations` to `mine` says false once more.
    // Listeners already find the new tab in the state, as everything above is set first.
    AppEventBus.fire(new DiscoveryVisibleEvent(key === 'discovery'))
    AppEventBus.fire(new HomeTabChangedEvent(key))
    this.#trackVisit()
  }

  /** At once, or at each login that comes later. */
  reloadConversations(): void {
    // With a user logged in this loads once and listens for nothing; otherwise the listener stays
    // for later logins.
    const reload = () => void usersOwn(MessageController).load()
    if (shared(UserManager).hasPositiveUid()) reload()
    else this.on(AppEventBus, UserLoginEvent, reload)
  }

  #trackVisit(): void {
    AnalyticsTracker.trackVisit({ eid: 'hall_tab_visit', tab_key: this.shownTab })
  }
}
