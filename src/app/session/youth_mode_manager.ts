import { observable } from 'mobx'
import { digestPassword, isPasswordDigest, matchesDigest } from '../../base/password_digest'
import { youthModeDayText } from '../../base/utils/common_util'
import { isObject } from '../../models/record'
import { shared } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { UserManager } from './user_manager'

const PASSWORD = 'youngsters_mode_password'
const PROMPT_DAYS = 'youngsters_mode_user_time'

/** The guardian's lock: while it is on, the app shows the youth-mode page only. One instance is registered. */
export class YouthModeManager {
  @observable accessor enabled = false
  /** False when the phone had no room for the latest change: it lasts until the app ends. */
  isKept = true

  /** What the store holds for the guardian password: its digest, or the password itself from older versions. */
  #stored = ''

  /** Reads the state of the last run; true when the mode is on. */
  async loadState(): Promise<boolean> {
    const stored = (await settingsStore.getText(PASSWORD)) ?? ''
    // Anything but four digits would lock the app for good: nobody can type it.
    this.#stored = isPasswordDigest(stored) || /^\d{4}$/.test(stored) ? stored : ''
    this.enabled = this.#stored !== ''
    return this.enabled
  }

  /** Switches the mode on. False, and nothing changes, for an empty password. */
  async enable(password: string): Promise<boolean> {
    if (!password) return false
    this.#stored = await digestPassword(password)
    this.enabled = true
    await this.savePassword(this.#stored)
    return true
  }

  /** Switches the mode off when this is the guardian's password. */
  async disable(password: string): Promise<boolean> {
    const stored = this.#stored
    if (!stored) return false
    const right = isPasswordDigest(stored) ? await matchesDigest(password, stored) : password === stored
    if (!right) return false
    this.#stored = ''
    this.enabled = false
    await this.removePassword()
    return true
  }

  /** `digest` as `digestPassword` gives it. */
  async savePassword(digest: string): Promise<void> {
    this.isKept = await settingsStore.set(PASSWORD, digest)
  }

  async removePassword(): Promise<void> {
    this.isKept = await settingsStore.remove(PASSWORD)
  }

  /**
   * Whether the current user has seen the daily reminder. The first question of a day gives false and counts as
   * shown; without a user it is never due.
   */
  async checkPromptShownToday(): Promise<boolean> {
    const uid = shared(UserManager).currentUser?.id
    if (!uid) return true
    const days = parseDays(await settingsStore.getText(PROMPT_DAYS))
    const today = youthModeDayText()
    if (days[uid] === today) return true
    await settingsStore.set(PROMPT_DAYS, JSON.stringify({ ...days, [uid]: today }))
    return false
  }
}

/** For each user id the day of the last reminder. A damaged text counts as none. */
function parseDays(text: string | null): Record<string, unknown> {
  try {
    const days: unknown = JSON.parse(text ?? '')
    return isObject(days) ? days : {}
  } catch {
    return {}
  }
}
