import { details, int, type RecordOf, record, text } from './record'
import { replyStatus } from './reply_status'

/** A live as the service keeps it. */
export const LiveInfo = record({
  /** The live id, by which a room is opened. */
  id: text,
  ...details({
    /** The broadcaster's user id. */
    creator: int,
    end_time: int,
    group: int,
    landscape: int,
    link: int,
    multi: int,
    optimal: int,
    pub_stat: int,
    req_source: int,
    room_id: int,
    rotate: int,
    slot: int,
    start_time: int,
    status: int,
    version: int,
    app_name: text,
    city: text,
    gps_position: text,
    image: text,
    live_type: text,
    location: text,
    name: text,
    share_addr: text,
    stream_addr: text,
    sub_live_type: text,
  }),
})
export type LiveInfo = RecordOf<typeof LiveInfo>

/** A user's current live, if there is one. */
export const LiveNowReply = record({ ...replyStatus, live: LiveInfo })
export type LiveNowReply = RecordOf<typeof LiveNowReply>

/** Where a broadcaster pushes the stream. */
export const LivePublishInfo = record({
  ...replyStatus,
  slot: int,
  /** The live id. */
  id: text,
  publish_addr: text,
})
export type LivePublishInfo = RecordOf<typeof LivePublishInfo>
