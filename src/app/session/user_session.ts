import { observableRef } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { UserLoginEvent } from '../../base/events'
import { LoginBridge } from '../../channels/login_bridge'
import { readRecord } from '../../models/record'
import { UserInfoModel } from '../../models/user_info_model'
import { writeJson } from '../../platform/host/port_text'
import { logInfo } from '../../platform/log'
import { endUsersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'

const CURRENT_UID = 'current_uid'
const userKey = (uid: number) => `userinfo${uid}`
/** Half written letters. They go with a logout, also where no chat has been opened since the start. */
export const draftsKey = (uid: number) => `chat_drafts${uid}`
const bindKey = (uid: number) => `bind_state_${uid}`

/** Who is logged in, kept between starts. */
export abstract class UserSession {
  @observableRef accessor #user: UserInfoModel | null = null

  /** Never changed, only replaced; views follow by themselves. */
  get currentUser(): UserInfoModel | null {
    return this.#user
  }

  set currentUser(user) {
    const isAnother = user?.id !== this.#user?.id
    this.#user = user
    if (isAnother) endUsersOwn()
  }

  /** Whether the stored user has been looked for. */
  loaded = false

  hasPositiveUid(): boolean {
    return (this.currentUser?.id ?? 0) > 0
  }

  /** Looks for the stored user; true when somebody is logged in. No server is asked. */
  async load(): Promise<boolean> {
    await this.loadUser()
    this.loaded = true
    return this.hasPositiveUid()
  }

  /** As `load`, but looks into the store only where nobody is known to be logged in. */
  async restore(): Promise<boolean> {
    return (this.loaded && this.hasPositiveUid()) || this.load()
  }

  async loadUser(): Promise<void> {
    const uid = await settingsStore.getInt(CURRENT_UID)
    logInfo(`lorvan == UserManager laodUser. uid ${uid}`)
    if (!uid) return
    const text = await settingsStore.getText(userKey(uid))
    const user = text ? readRecord(UserInfoModel, text) : null
    // The profile itself is nobody's concern who reads an uploaded log.
    logInfo(`lorvan == UserManager laodUser. u ${user?.id}`)
    if (!user) return
    this.currentUser = user
    AppEventBus.fire(new UserLoginEvent())
  }

  /** Stores the current user as the server sent it, so that fields unknown to this version survive. */
  async saveUser(): Promise<void> {
    const user = this.currentUser
    if (!user) return
    logInfo(`lorvan == UserManager saveUser. ${user.id}`)
    await Promise.all([
      settingsStore.set(userKey(user.id), writeJson(user.raw)),
      settingsStore.set(CURRENT_UID, user.id),
    ])
  }

  async clearUser(): Promise<void> {
    const uid = this.currentUser?.id
    logInfo('lorvan == UserManager clearUser.')
    await Promise.all([
      uid && settingsStore.set(userKey(uid), ''),
      uid && settingsStore.remove(draftsKey(uid)),
      settingsStore.set(CURRENT_UID, 0),
    ])
  }

  /** Ends the session at once, here and in the host. The caller leaves for the login page. */
  logout(): void {
    logInfo('lorvan == UserManager logout.')
    void this.clearUser()
    this.currentUser = null
    LoginBridge.logout()
  }

  /** Takes a fresh profile of the current user; one that arrives after the user has gone is passed over. */
  updateUserInfo(user: UserInfoModel | null): void {
    logInfo(`lorvan == updateUserInfo user=${user?.id}`)
    if (!user || user.id !== this.currentUser?.id) return
    this.currentUser = user
    void this.saveUser()
  }

  /** Whether the current user has bound a phone; null while that was never stored. */
  async readBindState(): Promise<boolean | null> {
    return settingsStore.getBool(bindKey(this.currentUser?.id ?? 0))
  }

  async saveBindState(): Promise<void> {
    if (this.currentUser) await settingsStore.set(bindKey(this.currentUser.id), true)
  }
}
