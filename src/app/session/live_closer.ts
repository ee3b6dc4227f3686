import { observable, when } from 'mobx'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { askUntilHeard } from '../../net/service_reply'
import type { Wait } from '../../platform/lifetime'
import { nativeLogInfo } from '../../platform/log'
import { shared, UsersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { CurrentRoom } from './current_room'
import { UserManager } from './user_manager'

/**
 * Ends lives on the platform, also when the page has gone, the app was ended or the session had expired: no live goes on
 * that its broadcaster believes over.
 */
export class LiveCloser extends UsersOwn {
  readonly #key = `open_live_${shared(UserManager).currentUser?.id ?? 0}`
  /** The lives that may be open. Earlier versions kept the latest one only. */
  readonly #open = settingsStore
    .getText(this.#key)
    .then(ids => observable.set(ids?.split(' ').filter(Boolean)))

  /** Before the platform is asked to open a live. */
  async remember(liveId: string): Promise<void> {
    await this.#keep((await this.#open).add(liveId))
  }

  /** The live was never open, or is no more. */
  async forget(liveId: string): Promise<void> {
    const open = await this.#open
    if (open.delete(liveId)) await this.#keep(open)
  }

  async #keep(open: Set<string>): Promise<void> {
    // What is heard after the session belongs to the next one, which asks again.
    if (this.alive) await settingsStore.set(this.#key, [...open].join(' '))
  }

  /** What an earlier run of the app, or an earlier session, has left open. */
  async closeForgotten(): Promise<void> {
    await Promise.all([...(await this.#open)].map(liveId => this.stop(liveId)))
  }

  /** Completes with the first attempt, whatever came of it. Without an answer it is asked again until there is one. */
  stop(liveId: string): Promise<void> {
    return new Promise(tried => {
      void this.latest(async wait => {
        await askUntilHeard(wait, () => this.#attempt(wait, liveId).finally(tried))
      })()
    })
  }

  async #attempt(wait: Wait, liveId: string) {
    const open = await wait(this.#open)
    // The next live would end with it where the platform gives both one id, or ends whatever is open.
    await wait(when(() => !open.has(shared(CurrentRoom).broadcastRoom?.id ?? '')))
    const reply = await LiveNetManager.stopLive(liveId)
    nativeLogInfo(`lorvan == stopLive ${liveId} ${reply.accepted || `${reply.code} ${reply.message}`}`)
    if (reply.accepted || (reply.answered && (await this.#isOver(liveId)))) await this.forget(liveId)
    return reply
  }

  /** One that is over can't be ended. Whatever else was refused is asked again at the next start. */
  async #isOver(liveId: string): Promise<boolean> {
    const reply = await LiveNetManager.fetchLiveStat(liveId)
    return reply.accepted && !reply.record.alive
  }
}
