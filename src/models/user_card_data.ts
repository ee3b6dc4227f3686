import { ageFromBirthDate, zodiacSignOf } from './birth_date'
import { present } from './record'
import { nameOf, type UserInfoModel } from './user_info_model'

const UNKNOWN = '未知'

/** A user's fields as the texts of user cards and profiles. Without a user each has its starting text. */
export class UserCardData {
  constructor(readonly user: UserInfoModel | null = null) {}

  get nick(): string {
    return nameOf(this.user)
  }

  get consumeText(): string {
    return String(this.user?.consume ?? 0)
  }

  get followersText(): string {
    return String(this.user?.num_followers ?? 0)
  }

  get heightText(): string {
    return this.user?.height ? `${this.user.height}cm` : UNKNOWN
  }

  get locationText(): string {
    return this.user?.location || UNKNOWN
  }

  get professionText(): string {
    return this.user?.profession || UNKNOWN
  }

  get educationText(): string {
    return this.user?.education || UNKNOWN
  }

  get constellationText(): string {
    return zodiacSignOf(this.user?.birth ?? null) ?? UNKNOWN
  }

  get ageText(): string {
    return ageFromBirthDate(this.user?.birth ?? null)
  }

  get tags(): string[] {
    return present(this.user?.like_tags)
  }
}
