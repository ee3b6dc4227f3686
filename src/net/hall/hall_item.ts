import { bool, details, int, list, type RecordOf, record, text } from '../../models/record'
import { nextPage, replyStatus } from '../../models/reply_status'
import { RoomInfo } from '../../models/room_info'

/** One picture of a carousel, and where a tap on it leads. */
export const BannerTicker = record({ image: text, link: text })
export type BannerTicker = RecordOf<typeof BannerTicker>

export const BannerItem = record({
  /** The place of the carousel in the list of rooms. */
  pos: int,
  ticker: list(BannerTicker),
  ...details({ token: text }),
})
export type BannerItem = RecordOf<typeof BannerItem>

/** The carousel that invites the user to something is the first of these. */
export const InviteBannerReply = record({ ...replyStatus, data: list(BannerItem) })

/** `week_star_url` is the badge drawn on the room's cover. */
export const HallItemCover = record({ week_star_url: text })
export type HallItemCover = RecordOf<typeof HallItemCover>

/** A room in the hall. `token` and `type` go back with the report of what was seen. */
export const HallItem = record({
  type: text,
  info: RoomInfo,
  ...details({ token: text, cover: HallItemCover }),
})
export type HallItem = RecordOf<typeof HallItem>

/** A page of the hall's rooms. */
export const HallLivesResponse = record({
  ...replyStatus,
  ...nextPage,
  data: list(HallItem),
  ...details({ banner: BannerItem }),
})
export type HallLivesResponse = RecordOf<typeof HallLivesResponse>

/** The rooms of the broadcasters whom the user follows. */
export const FollowLivesResponse = record({ ...replyStatus, data: list(HallItem) })
export type FollowLivesResponse = RecordOf<typeof FollowLivesResponse>

/** `button` says whether the user may go live; null counts as no. */
export const LivePermissionResponse = record({ ...replyStatus, button: bool })
export type LivePermissionResponse = RecordOf<typeof LivePermissionResponse>
