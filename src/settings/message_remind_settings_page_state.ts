/*
 * Loads how the user is told of two kinds of message. One reply carries both, and each
 * ReminderSwitch takes its own part of it; afterwards each saves and reloads by itself.
 */
import { observable, observableRef } from 'mobx'
import { askUntilHeard, partOfReply, type ServiceFailure } from '../net/service_reply'
import { type MessageKind, ReminderNetManager } from '../net/settings/reminder_net_manager'
import { PageState } from '../platform/pages/page_state'
import { ReminderSwitch } from '../ui/people/reminder_switch'

export class MessageRemindSettingsPageState extends PageState {
  /**
   * #newSwitch can be called this early because private methods exist before the fields are set.
   */
  readonly rows = [
    { title: '打招呼', kind: 'greet', reminder: this.#newSwitch('greet') },
    { title: '聊天消息', kind: 'normal', reminder: this.#newSwitch('normal') },
  ] as const

  /** Until the service has said how they are: nobody can tell yet. */
  @observable accessor isWaiting = true
  /** Why the service does not say it. */
  @observableRef accessor failure: ServiceFailure | null = null

  protected override start(): void {
    void this.load()
  }

  readonly load = this.latest(async wait => {
    this.failure = null
    const reply = await askUntilHeard(wait, () => ReminderNetManager.loadMessageConfig(this.context))
    // isWaiting stays true here, so the switches are still disabled when a retry shows them again.
    if (!reply.accepted) {
      this.failure = reply
      return
    }
    this.isWaiting = false
    for (const { kind, reminder } of this.rows) {
      // A kind that the reply leaves out keeps its switch as it is; of the numbers only 1 means
      // on.
      const told = reply.record.remind?.[kind]
      if (told != null) reminder.learn(told === 1)
    }
  })

  #newSwitch(kind: MessageKind): ReminderSwitch {
    return new ReminderSwitch(this.context, false, {
      about: `${kind} messages`,
      save: on => ReminderNetManager.setMessageReminder(kind, on, this.context),
      load: async () =>
        partOfReply(
          await ReminderNetManager.loadMessageConfig(this.context),
          ({ remind }) => remind?.[kind] === 1,
        ),
      tracked: { enter: 'set', type: 'msg' },
    })
  }
}
