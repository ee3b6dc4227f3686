import { compareStructural } from 'mobx'
import { News } from '../../base/news'
import { type JsonObject, newRecord, readRecord } from '../../models/record'
import { UserInfoModel } from '../../models/user_info_model'
import { Changes } from '../../net/changes'
import { UserNetManager } from '../../net/people/user_net_manager'
import { partOfReply, type ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { UserManager } from './user_manager'

/** What to change; or how it follows from the profile as the service holds it: null where that is as it should be. */
type Edit = JsonObject | ((held: UserInfoModel) => JsonObject | null)

/**
 * The current user's profile. Every page shows what it loads and saves, also when the page that asked has gone. Ask for
 * it before the first step of a change that has several.
 */
export class OwnProfile extends UsersOwn {
  readonly #uid = shared(UserManager).currentUser?.id ?? 0
  readonly #changes = usersOwn(Changes)
  readonly #news = new News()

  async load(context: PageContext): Promise<ServiceReply<UserInfoModel>> {
    const isNews = this.#news.expect()
    const reply = await UserNetManager.loadUserInfo(this.#uid, context)
    if (reply.accepted && this.alive && isNews()) shared(UserManager).updateUserInfo(reply.record)
    return reply
  }

  /** One after the other. */
  save(edit: Edit, context: PageContext): Promise<ServiceReply<UserInfoModel>> {
    let fields = typeof edit === 'function' ? null : edit
    const load = () => UserNetManager.loadUserInfo(this.#uid, context)
    return this.#changes.send({
      about: 'profile',
      send: async () => {
        if (typeof edit === 'function') {
          const held = await load()
          if (!this.alive) return held
          if (!held.accepted) return { ...held, unsent: true }
          fields = edit(held.record)
          if (!fields) return held
        }
        const changed = fields ?? {}
        const reply = await UserNetManager.updateProfile(changed, context)
        return partOfReply(reply, ({ user }) => {
          const told = Object.entries(user?.raw ?? {}).filter(([, value]) => value !== null)
          return withFields({ ...changed, ...Object.fromEntries(told) })
        })
      },
      ask: load,
      isDone: user => fields !== null && holds(user, fields),
      onDone: this.#show,
    })
  }

  saveTags(tags: readonly unknown[], context: PageContext): Promise<ServiceReply<unknown>> {
    return this.#changes.send({
      about: 'profile',
      send: () => UserNetManager.saveLikeTags(tags, context),
      ask: () => UserNetManager.loadUserInfo(this.#uid, context),
      isDone: user => holds(user, { like_tags: tags }),
      onDone: () => this.#show(withFields({ like_tags: tags })),
    })
  }

  readonly #show = (user: UserInfoModel): void => {
    this.#news.tell()
    shared(UserManager).updateUserInfo(user)
  }
}

/** The current user as they are after a change, whose answer may hold a part of them, or nothing. */
function withFields(fields: JsonObject): UserInfoModel {
  const user = shared(UserManager).currentUser ?? newRecord(UserInfoModel)
  // `optype` is no field: it tells the service what to do with the others.
  return readRecord(UserInfoModel, { ...user.raw, ...fields, optype: undefined }) ?? user
}

/** Whether the profile has these fields, in whatever form they were sent. */
export function holds(user: UserInfoModel, fields: JsonObject): boolean {
  const wanted = readRecord(UserInfoModel, fields)
  const names = Object.keys(fields).filter(
    name => name in newRecord(UserInfoModel),
  ) as (keyof UserInfoModel)[]
  return !!wanted && names.every(name => compareStructural(told(user[name]), told(wanted[name])))
}

/** Services may leave out what is empty, and blanks at the ends. */
function told(value: unknown): unknown {
  const kept = typeof value === 'string' ? value.trim() : value
  return kept === '' || (Array.isArray(kept) && kept.length === 0) ? null : kept
}
