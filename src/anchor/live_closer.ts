import { LiveNetManager } from '../net/live/live_net_manager'
import { pause } from '../platform/deferred'
import { nativeLogInfo } from '../platform/log'
import { UsersOwn } from '../platform/shared'

const RETRY = 5000
/** After that the platform has noticed by itself that no stream comes. */
const TRIES = 24

/** Ends lives on the platform, also when the page has gone: no live goes on that its broadcaster believes over. */
export class LiveCloser extends UsersOwn {
  /** Completes with the first attempt, whatever came of it. */
  async stop(liveId: string): Promise<void> {
    if (!(await this.#attempt(liveId))) void this.#insist(liveId)
  }

  async #insist(liveId: string): Promise<void> {
    for (let tries = 1; tries < TRIES; tries++) {
      await pause(RETRY)
      if (!this.alive || (await this.#attempt(liveId))) return
    }
  }

  async #attempt(liveId: string): Promise<boolean> {
    const reply = await LiveNetManager.stopLive(liveId)
    nativeLogInfo(`lorvan == stopLive ${liveId} ${reply.accepted || `${reply.code} ${reply.message}`}`)
    return reply.accepted || reply.answered
  }
}
