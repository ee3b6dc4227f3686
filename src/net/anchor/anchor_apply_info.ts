import { anything, details, isObject, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { VideoInfoModel } from '../../models/user_info_model'

/** An application to become a broadcaster. All fields are null until an application has been begun. */
export const AnchorApplyInfo = record({
  guild_id: text,
  mobile: text,
  ...details({ uid: text, anchor_name: text, id_type: text, id_number: text }),
  anchor_photo: text,
  video_content: VideoInfoModel.orText(),
  /** Where it goes on: 0 phone, 1 photo or video, 2 real name, 3 review. The service sends it as a text. */
  step: anything.to(step => {
    const place = Number.parseInt(String(step), 10)
    return Number.isNaN(place) ? null : place
  }),
}).prepare(json => (isObject(json) && json.uid ? json : {}))
export type AnchorApplyInfo = RecordOf<typeof AnchorApplyInfo>

export const AnchorApplyReply = record({ ...replyStatus, data: AnchorApplyInfo })
export type AnchorApplyReply = RecordOf<typeof AnchorApplyReply>
