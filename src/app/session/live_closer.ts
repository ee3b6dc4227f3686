import { SESSION_EXPIRED } from '../../net/base_bridge'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { askPatiently, UNTIL_HEARD } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import { settingsStore } from '../../platform/settings_store'
import { shared, UsersOwn } from '../../platform/shared'
import { UserManager } from './user_manager'

/**
 * Ends lives on the platform, also when the page has gone, the app was ended or the session had expired: no live goes on
 * that its broadcaster believes over.
 */
export class LiveCloser extends UsersOwn {
  readonly #key = `open_live_${shared(UserManager).currentUser?.id ?? 0}`

  /** Before the platform is asked to open a live. */
  async remember(liveId: string): Promise<void> {
    // A full phone can do without.
    await settingsStore.set(this.#key, liveId).catch(() => {})
  }

  /** The live was never open, or is no more. */
  async forget(liveId: string): Promise<void> {
    if ((await settingsStore.getText(this.#key)) === liveId) await settingsStore.remove(this.#key)
  }

  /** What an earlier run of the app, or an earlier session, has left open. */
  async closeForgotten(): Promise<void> {
    const liveId = await settingsStore.getText(this.#key)
    if (liveId) await this.stop(liveId)
  }

  /** Completes with the first attempt, whatever came of it. */
  stop(liveId: string): Promise<void> {
    return new Promise(tried => {
      const attempt = () => this.#attempt(liveId).finally(tried)
      void askPatiently(attempt, () => this.alive, UNTIL_HEARD)
    })
  }

  async #attempt(liveId: string) {
    const reply = await LiveNetManager.stopLive(liveId)
    nativeLogInfo(`lorvan == stopLive ${liveId} ${reply.accepted || `${reply.code} ${reply.message}`}`)
    const isOver = reply.accepted || (reply.answered && reply.code !== SESSION_EXPIRED)
    if (isOver) await this.forget(liveId)
    return reply
  }
}
