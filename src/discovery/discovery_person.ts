import { ageFromBirthDate, dateOfBirth, zodiacSignOf } from '../models/birth_date'
import { present } from '../models/record'
import type { UserInfoModel, VideoInfoModel } from '../models/user_info_model'
import type { DiscoveryItem, LiveItemModel } from '../net/hall/live_item_model'

/** Somebody whom a card can show. */
export type DiscoveryPerson = LiveItemModel & { user: UserInfoModel }

/** There is a portrait, and at least one photo or film. */
export function isUsableUserCard(item: DiscoveryItem): item is DiscoveryItem & { info: DiscoveryPerson } {
  const user = item.info?.user
  return !!user && user.id > 0 && !!user.portrait && (!!filmOf(user) || photosOf(user).length > 0)
}

/** A card shows the first film, or else the photos. */
export function filmOf(user: UserInfoModel): VideoInfoModel | undefined {
  return present(user.videos).find(video => video.url)
}

export function photosOf(user: UserInfoModel): string[] {
  return present(user.albums).filter(url => url !== '')
}

/** What is seen of a card first. */
export function coverOf(user: UserInfoModel): string | undefined {
  return filmOf(user)?.cover || photosOf(user)[0]
}

/** 女 / 26   上海 */
export function genderLine({ gender, birth, location }: UserInfoModel): string {
  const age = dateOfBirth(birth) ? ` / ${ageFromBirthDate(birth)}` : ''
  const place = location?.replaceAll(',', '') ? `   ${location}` : ''
  return (gender === 1 ? '男' : '女') + age + place
}

/** 歌手 / 165cm / 白羊座 / 本科 */
export function detailsLine({ profession, height, birth, education }: UserInfoModel): string {
  const work = profession?.replaceAll('/', '')
  return [work, height > 0 && `${height}cm`, zodiacSignOf(birth), education].filter(Boolean).join(' / ')
}
