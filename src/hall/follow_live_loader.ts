import { UserManager } from '../app/session/user_manager'
import { AppEventBus } from '../base/app_event_bus'
import { FollowChangeEvent, UserLoginEvent } from '../base/events'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import { nativeLogInfo } from '../platform/log'
import { shared } from '../platform/shared'
import { LiveListState } from './live_list_state'

/** The live rooms of those whom the user follows. */
export class FollowLiveLoader extends LiveListState {
  protected readonly source = 'live_follow'

  protected ask() {
    nativeLogInfo('lorvan == load follow live start.')
    return HomeHallNetManager.loadFollowLives(this.context)
  }

  protected override start(): void {
    super.start()
    const { load, remove } = this.list
    if (shared(UserManager).hasPositiveUid()) void load()
    else this.on(AppEventBus, UserLoginEvent, () => void load())
    this.on(AppEventBus, FollowChangeEvent, ({ uid, followed }) => (followed ? void load() : remove(uid)))
  }
}
