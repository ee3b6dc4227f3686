import { computed, observableRef } from 'mobx'
import { type JsonObject, present, unreadItems } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import { canBeEmptied, MOST_TAGS, personalFields, textOfField } from './profile_fields'

export type ProfileEdits = Partial<UserInfoModel>

/** The user's profile as it is being edited: what the service knows, and what has been changed since. */
export class ProfileEditModel {
  @observableRef accessor loaded: UserInfoModel | null
  @observableRef accessor edits: ProfileEdits = {}
  @observableRef accessor #tags: readonly string[] | null = null
  /** The tags that the service holds; null while that is not known. */
  savedTags: readonly string[] | null = null
  /** Held by the service, too, but seen by nobody here. */
  #unreadTags: readonly unknown[] = []

  /** `known`: what is shown until the profile has been loaded. */
  constructor(known: UserInfoModel | null) {
    this.loaded = known
  }

  load(user: UserInfoModel): void {
    this.loaded = user
    this.savedTags = present(user.like_tags)
    this.#unreadTags = unreadItems(user.like_tags, user.raw.like_tags)
  }

  edit(edits: ProfileEdits): void {
    this.edits = { ...this.edits, ...edits }
  }

  /** The fields as the page shows them. */
  @computed get user(): ProfileEdits {
    return { ...this.loaded, ...this.edits }
  }

  get tags(): readonly string[] {
    return this.#tags ?? present(this.loaded?.like_tags)
  }

  set tags(tags) {
    this.#tags = tags
  }

  /** For the service, which takes them as a whole. Somebody may have more of them than can be chosen today. */
  get tagsToSave(): readonly unknown[] {
    return [...this.tags, ...this.#unreadTags.slice(0, Math.max(0, MOST_TAGS - this.tags.length))]
  }

  get hasNewTags(): boolean {
    return this.tags.join('\n') !== this.savedTags?.join('\n')
  }

  /** Of the 4 entries that an account has; its number is always there. */
  get accountCount(): number {
    const { portrait, nick, description } = this.user
    return 1 + [portrait, nick, description].filter(Boolean).length
  }

  get personalCount(): number {
    return personalFields.filter(field => textOfField(field, this.user)).length
  }

  /** For the service, which holds this profile by now: what has been changed, and the signature in any case. */
  buildUpdateParams(held: UserInfoModel): JsonObject {
    const isNew = (field: string, value: unknown) =>
      [this.loaded, held].some(user => value !== user?.[field as keyof ProfileEdits])
    const changed = Object.entries(this.edits).filter(
      ([field, value]) => isNew(field, value) && (canBeEmptied(field) || String(value).trim() !== ''),
    )
    const { description } = { ...held, ...this.edits }
    return { optype: 'add', ...Object.fromEntries(changed), description: description ?? '' }
  }
}
