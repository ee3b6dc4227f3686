import { observable } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { ServiceReply } from '../../net/service_reply'
import type { Action } from '../../platform/lifetime'
import type { PageContext } from '../../platform/page_state'
import { UsersOwn, usersOwn } from '../../platform/shared'
import { showToast } from '../dialogs/toast'

/** Choices on their way go on when their page has gone, and end with the session. */
class Choices extends UsersOwn {}

interface ReminderSwitchOptions {
  /** Saves a choice. */
  save: (on: boolean) => Promise<ServiceReply<unknown>>
  /** What tracking knows of it: where it lies, and whether it is about messages or lives. */
  tracked?: { enter: 'set' | 'live'; type: 'msg' | 'open' }
}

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
    this.#send = usersOwn(Choices).once(async wait => {
      while (this.on !== this.#saved) {
        const sent = this.on
        const reply = await wait(options.save(sent))
        if (reply.accepted) this.#saved = sent
        else {
          this.on = this.#saved
          this.#isChosen = false
          showToast(reply.text, context)
        }
      }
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
