import { int, isObject, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A game or an event that opens over a live room. */
export const PlayActivity = record({
  /** 1: the activity is on. Some services spell the key "paly_switch". */
  play_switch: int,
  /** 1 and 2 have popups of their own. */
  play_id: int,
  play_img: text,
  play_name: text,
  /** The page that the popup shows. */
  play_url: text,
}).prepare(json => (isObject(json) ? { ...json, play_switch: json.play_switch ?? json.paly_switch } : json))
export type PlayActivity = RecordOf<typeof PlayActivity>

export const PlayActivityData = record({ list: list(PlayActivity) })
export type PlayActivityData = RecordOf<typeof PlayActivityData>

export const PlayActivityResponse = record({ ...replyStatus, data: PlayActivityData })
export type PlayActivityResponse = RecordOf<typeof PlayActivityResponse>
