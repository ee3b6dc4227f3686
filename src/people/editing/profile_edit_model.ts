import { computed, observableRef } from 'mobx'
import { type JsonObject, present } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import { educations, heights, professions } from './profile_options'

export type ProfileEdits = Partial<
  Pick<
    UserInfoModel,
    | 'nick'
    | 'description'
    | 'birth'
    | 'location'
    | 'profession'
    | 'education'
    | 'height'
    | 'portrait'
    | 'gender'
  >
>

/** The user's profile as it is being edited: what the service knows, and what has been changed since. */
export class ProfileEditModel {
  @observableRef accessor loaded: UserInfoModel | null
  @observableRef accessor edits: ProfileEdits = {}
  @observableRef accessor #tags: readonly string[] | null = null

  /** `known`: what is shown until the profile has been loaded. */
  constructor(known: UserInfoModel | null) {
    this.loaded = known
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

  get hasNewTags(): boolean {
    return this.tags.join('\n') !== present(this.loaded?.like_tags).join('\n')
  }

  get educationText(): string {
    return educations.find(one => one === this.user.education) ?? ''
  }

  get professionText(): string {
    return professions.find(one => one === this.user.profession) ?? ''
  }

  get heightText(): string {
    const height = heights.find(one => one === this.user.height)
    return height ? `${height}cm` : ''
  }

  /** Of the 4 entries that an account has; its number is always there. */
  get accountCount(): number {
    const { portrait, nick, description } = this.user
    return 1 + countFilled(portrait, nick, description)
  }

  /** Of 6; gender and birthday count always. */
  get personalCount(): number {
    return 2 + countFilled(this.user.location, this.educationText, this.professionText, this.heightText)
  }

  /** For the service: what has been changed, and the signature in any case. */
  buildUpdateParams(): JsonObject {
    const changed = Object.entries(this.edits).filter(
      ([field, value]) => value !== this.loaded?.[field as keyof ProfileEdits] && String(value).trim() !== '',
    )
    return { optype: 'add', ...Object.fromEntries(changed), description: this.user.description ?? '' }
  }
}

function countFilled(...texts: (string | null | undefined)[]): number {
  return texts.filter(Boolean).length
}
