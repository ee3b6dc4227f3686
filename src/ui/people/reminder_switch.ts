import { observable } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { Changes, sendChange } from '../../net/changes'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { Action } from '../../platform/lifetime'
import type { PageContext } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../dialogs/toast'

interface ReminderSwitchOptions {
  /** What it reminds of: see `Change`. */
  about: string
  /** Saves a choice. */
  save: (on: boolean) => Promise<ServiceReply<unknown>>
  /** Asks how it is saved. */
  load: () => Promise<ServiceReply<boolean>>
  /** What tracking knows of it: where it lies, and whether it is about messages or lives. */
  tracked?: { enter: 'set' | 'live'; type: 'msg' | 'open' }
}

/** Whether the user with `ownUid` is told when a broadcaster goes live. */
export const liveReminder = (uid: number, ownUid: number, context: PageContext): ReminderSwitchOptions => ({
  about: `the lives of ${uid}`,
  save: on => UserNetManager.setLiveReminder(uid, on, context),
  load: () => UserNetManager.loadLiveReminder(uid, ownUid, context),
})

/**
 * A reminder that a service keeps. It shows each choice at once, sends the latest one, and goes back where the service
 * does not take it.
 */
export class ReminderSwitch {
  @observable accessor on: boolean
  #saved: boolean
  /** The user's own choice counts more than an answer, which may be older. */
  #isChosen = false
  readonly #send: Action<[]>

  constructor(
    context: PageContext,
    on: boolean,
    readonly options: ReminderSwitchOptions,
  ) {
    this.on = on
    this.#saved = on
    // Choices on their way go on when their page has gone, and end with the session.
    this.#send = usersOwn(Changes).once(async wait => {
      let sent = this.#saved
      while (this.on !== sent) {
        sent = this.on
        const reply = await wait(this.#save(sent))
        // The choice after one that failed goes out all the same: that one may still be done.
        if (reply.accepted || this.on !== sent) continue
        this.on = sent = this.#saved
        this.#isChosen = false
        showToast(reply.text, context)
      }
    })
  }

  #save(on: boolean): Promise<ServiceReply<unknown>> {
    const { about, save, load } = this.options
    return sendChange({
      about: `reminder of ${about}`,
      send: () => save(on),
      ask: load,
      isDone: saved => saved === on,
      onDone: () => {
        this.#saved = on
        if (!this.#isChosen) this.on = on
      },
    })
  }

  readonly change = (on: boolean): void => {
    const { tracked } = this.options
    if (tracked)
      AnalyticsTracker.trackClick({ eid: 'push_switch_click', swch: on ? 'open' : 'close', ...tracked })
    this.on = on
    this.#isChosen = true
    void this.#send()
  }

  /** Takes what the service says, where the user has not chosen yet. */
  learn(on: boolean): void {
    if (this.#isChosen) return
    this.#saved = on
    this.on = on
  }
}
