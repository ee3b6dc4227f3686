/*
 * Keeps the user's followings as a paged list, with one ReminderSwitch for all lives and one for
 * each broadcaster. A page of followings carries both settings: #pages loads it, and while the
 * list reads it, #learn hands the settings to the switches.
 */
import { AppRouter } from '../app/router/app_router'
import { type RelatedUser, RelationPages, type RelationPart } from '../app/session/relation_pages'
import { UserManager } from '../app/session/user_manager'
import { AppEventBus } from '../base/app_event_bus'
import { FollowChangeEvent } from '../base/events'
import { UserNetManager } from '../net/people/user_net_manager'
import type { UserPageReply } from '../net/people/user_page_reply'
import { partOfReply } from '../net/service_reply'
import { ReminderNetManager } from '../net/settings/reminder_net_manager'
import { PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'
import { PagedList } from '../ui/lists/paged_list'
import { liveReminder, ReminderSwitch } from '../ui/people/reminder_switch'

/** Whether the user is told of lives at all. */
const isTold = ({ main_switch }: UserPageReply) => main_switch !== 0

export class LiveRemindSettingsPageState extends PageState {
  readonly #ownUid = shared(UserManager).currentUser?.id ?? 0
  /** Without it, the user is told of nobody's live. */
  readonly all = new ReminderSwitch(this.context, true, {
    about: 'all lives',
    save: on => ReminderNetManager.setLiveReminders(on, this.context),
    // The main setting is read from a reply of followings, as in #learn. A reply without
    // main_switch counts as on, since only 0 means off.
    load: async () => partOfReply(await UserNetManager.loadFollowings(0, this.#ownUid, this.context), isTold),
    tracked: { enter: 'set', type: 'open' },
  })
  /**
   * Must stand before `list`, which reads #pages.load as it is built; fields are set in the order
   * written.
   */
  readonly #pages = new RelationPages(this, { kind: 'followings' })
  /**
   * By user id. An entry stays when its user is unfollowed, and a later page corrects it.
   */
  readonly #reminders = new Map<number, ReminderSwitch>()
  readonly list = new PagedList<RelatedUser, RelationPart>(this, {
    ask: this.#pages.load,
    // The switches learn first, so the rows that are returned find them up to date.
    read: part => {
      this.#learn(part)
      return { rows: part.users, next: part.next }
    },
    keyOf: ({ user }) => user.id,
  })

  protected override start(): void {
    this.#pages.begin()
    void this.list.load()
    // Somebody newly followed comes with data that only a load can bring. For somebody unfollowed
    // the id is enough, as it is also the key of the row.
    this.on(AppEventBus, FollowChangeEvent, ({ uid, followed }) => {
      if (followed) void this.list.load()
      else this.list.remove(uid)
    })
  }

  /** Whether the user is told when this broadcaster goes live. */
  reminderOf({ user: { id }, stat }: RelatedUser): ReminderSwitch {
    const known = this.#reminders.get(id)
    if (known) return known
    const reminder = new ReminderSwitch(
      this.context,
      stat === 1,
      liveReminder(id, this.#ownUid, this.context),
    )
    this.#reminders.set(id, reminder)
    return reminder
  }

  #learn({ users, reply }: RelationPart): void {
    this.all.learn(isTold(reply))
    // For a new user this repeats what reminderOf has just set; it matters for one already known
    // from an earlier load.
    for (const row of users) this.reminderOf(row).learn(row.stat === 1)
  }

  readonly openProfile = ({ user }: RelatedUser): void =>
    AppRouter.openPage(this.context, 'userProfile', { uid: user.id, known: user })
}
