import type { Banner } from '../app/router/banner'
import type { RoomInfo } from '../models/room_info'
import { coverOrPortrait, type UserInfoModel } from '../models/user_info_model'
import type { HallItem, HallLivesResponse } from '../net/hall/hall_item'

/** A room that a list can show: it has a host with a picture. */
export type LiveEntry = HallItem & { info: RoomInfo & { userInfo: UserInfoModel } }

/** Pictures of this host do not belong in the hall. */
const OWN_IMAGE_HOST: string = import.meta.env.VITE_OWN_IMAGE_HOST

export function isShowableHallItem(item: HallItem): item is LiveEntry {
  const host = item.info?.userInfo
  return !!host && host.id > 0 && !!coverOrPortrait(host)
}

export function belongsInHall({ image }: Banner): boolean {
  return !OWN_IMAGE_HOST || !image.includes(OWN_IMAGE_HOST)
}

/** An answer with rooms; one without "has_more" is complete. */
export type LivesPage = Pick<HallLivesResponse, 'data'> & Partial<HallLivesResponse>
