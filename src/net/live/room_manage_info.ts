import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { shortText } from '../../models/user_info_model'

export const NobleStyleModel = record(
  details({
    level: int,
    /** Colours of the border, the ground and the nickname. */
    bdClr: text.from('bd_clr'),
    bgClr: text.from('bg_clr'),
    icon: text,
    name: text,
    nickClr: text.from('nick_clr'),
  }),
)
export type NobleStyleModel = RecordOf<typeof NobleStyleModel>

/** A user who is muted in a room, kicked from it or one of its administrators, and who made them so. */
export const VerifyInfo = record({
  id: int.or(0),
  ...details({
    deadline: int,
    gender: int,
    gmutex: int,
    nortaVerify: int.from('norta_verify'),
    level: int,
    /** The user id of who did it. */
    operator: int,
    /** Seconds. */
    setTime: int.from('set_time'),
    sex: int,
    verified: int,
    birth: text,
    description: text,
    emotion: text,
    formatSett: text.from('format_sett'),
    hometown: text,
    location: text,
    nick: shortText,
    portrait: text,
    profession: text,
    thirdPlatform: text.from('third_platform'),
    verifiedReason: text.from('verified_reason'),
    noble: NobleStyleModel,
    operatorNick: shortText.from('operator_Nick'),
    operatorType: text.from('operator_type'),
  }),
})
export type VerifyInfo = RecordOf<typeof VerifyInfo>

export const ManagedUserList = record({ ...details({ len: int, total: int }), users: list(VerifyInfo) })
export type ManagedUserList = RecordOf<typeof ManagedUserList>

export const RoomManageInfo = record({
  /** Muted. */
  forbids: ManagedUserList,
  kicks: ManagedUserList,
  managers: ManagedUserList,
})
export type RoomManageInfo = RecordOf<typeof RoomManageInfo>

/** The answer to an action on a user of the room. `action` is the one that was carried out. */
export const ActionReply = record({ ...replyStatus, action: text, data: RoomManageInfo })
export type ActionReply = RecordOf<typeof ActionReply>

/** `action` is the code to send, `name` the text to show. */
export const ActionOption = record({ ...details({ id: int }), action: text, name: text })
export type ActionOption = RecordOf<typeof ActionOption>

/** What the viewer may do to a user of the room. */
export const ActionOptionsResponse = record({ ...replyStatus, data: list(ActionOption) })
export type ActionOptionsResponse = RecordOf<typeof ActionOptionsResponse>
