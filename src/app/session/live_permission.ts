import { observable } from 'mobx'
import { HomeHallNetManager } from '../../net/hall/hall_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { UserManager } from './user_manager'

/** Whether the user may go live. Kept between starts: buttons that come with it would push others away from a finger. */
export class LivePermission extends UsersOwn {
  readonly #key = `may_go_live_${shared(UserManager).currentUser?.id ?? 0}`
  /** Null until it is known. */
  @observable accessor #answer: boolean | null = null
  /** What the last start knew has been looked for. */
  readonly restored = this.#restore()

  get isKnown(): boolean {
    return this.#answer !== null
  }

  get mayGoLive(): boolean {
    return this.#answer ?? false
  }

  async load(context: PageContext) {
    const reply = await HomeHallNetManager.loadLivePermission(context)
    if (reply.accepted && this.alive) {
      this.#answer = reply.record.button ?? false
      void settingsStore.set(this.#key, this.#answer)
    }
    return reply
  }

  async #restore(): Promise<void> {
    const stored = await settingsStore.getBool(this.#key)
    this.#answer ??= stored
  }
}
