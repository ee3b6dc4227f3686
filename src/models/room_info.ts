import { details, int, isObject, local, newRecord, type RecordOf, record, text } from './record'
import { shortText, UserInfoModel } from './user_info_model'

/** A tag on a room's card. `bg_img` is the picture behind the text. */
export const BannerTextModel = record({ bg_img: text, text })
export type BannerTextModel = RecordOf<typeof BannerTextModel>

export const HallCardTags = record({
  a_user_tag: BannerTextModel,
  c_play_tag: BannerTextModel,
  g_hot_tag: BannerTextModel,
})
export type HallCardTags = RecordOf<typeof HallCardTags>

/**
 * A live room, as a room page is opened with it.
 *
 * Services send the room itself or an answer that holds it under "live".
 */
export const RoomInfo = record(
  {
    /** The stream to pull. "" until it is known. */
    stream_addr: text.or(''),
    /** The host. */
    userInfo: UserInfoModel.from('creator'),
    /** The live id. */
    room_id: text.from('id'),
    ...details({
      slot: int.or(0),
      city: shortText.or('火星'),
      /** The title of the live. */
      name: shortText.or(''),
      label: HallCardTags,
      errorMessage: text.from('error_msg'),
    }),
    dm_error: int.or(0),
    /** Only the id is known: the room page loads the rest before it enters. */
    needsLoad: local(false),
    /** The host's user id, where a link names it, else 0. */
    hostUid: local(0),
    /** The room was asked for by its id: by a link or an event. */
    fromLink: local(false),
    /** When false, a room from a link that is not live gives way to its host's profile. */
    stayWhenOffline: local(true),
  },
  {
    title: 'RoomInfo',
    prints: ['stream_addr', 'userInfo', 'room_id', 'slot', 'city', 'name', 'dm_error', 'errorMessage'],
  },
)
  .prepare(liftLive)
  .orText()
export type RoomInfo = RecordOf<typeof RoomInfo>

/** Puts the room under "live" beside the answer's status. */
function liftLive(answer: unknown): unknown {
  if (!isObject(answer)) return answer
  const { live, dm_error, error_msg } = answer
  return isObject(live) ? { ...live, dm_error, error_msg } : answer
}

/** A room of which only the id is known, and perhaps the host. */
export function roomInfoForRoomId(roomId: string, userInfo: UserInfoModel | null = null): RoomInfo {
  return newRecord(RoomInfo, { room_id: roomId, userInfo, needsLoad: true })
}
