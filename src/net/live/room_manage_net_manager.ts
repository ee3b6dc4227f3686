import { int, type RecordOf, record, text } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, partOfReply, type ServiceReply } from '../service_reply'
import { BoardRankResponse } from './board_rank_response'
import { ActionOptionsResponse, ActionReply } from './room_manage_info'

const ManageButtonReply = record({ ...replyStatus, data: record({ isDisplayManagebutton: int }) })

/** `request_id` goes with the check of the code. */
export const SecurityCodeReply = record({ ...replyStatus, request_id: text })
export type SecurityCodeReply = RecordOf<typeof SecurityCodeReply>

export interface BillboardRequest {
  /** The broadcaster. */
  id: number
  start: number
  type: 'day' | 'week' | 'month'
  /** The period itself, or the one before it. */
  subtyp: 'day' | 'week' | 'month' | 'yesterday' | 'lastweek' | 'lastm'
  /** Seconds; any moment of that period. */
  timestamp: number
  liveid: string | null
}

/** The service that keeps order among the people of a live room, whose other requests tell of an expired session. */
export class RoomManageNetManager {
  /** Who is muted, who was kicked, and who are the room's administrators. */
  static fetchRoomManagerList(liveUid: number, context: PageContext): Promise<ServiceReply<ActionReply>> {
    const params = { live_uid: liveUid }
    return askService('get', 'KADU_ROOM_USER_MANAGE_LIST', ActionReply, { params, context })
  }

  /** Whether the viewer may manage a user in this broadcaster's room. */
  static async fetchManageButtonDisplay(
    liveUid: number,
    viewerUid: number,
    uid: number,
  ): Promise<ServiceReply<boolean>> {
    const params = { live_owner_id: liveUid, uid: viewerUid, operatored_id: uid }
    const reply = await askService('get', 'KADU_MANAGE_BUTTON_DISPLAY', ManageButtonReply, { params })
    return partOfReply(reply, ({ data }) => data?.isDisplayManagebutton === 1)
  }

  /** What the viewer may do to a user. */
  static fetchManageActionList(
    liveId: string,
    liveUid: number,
    uid: number,
  ): Promise<ServiceReply<ActionOptionsResponse>> {
    const params = { live_id: liveId, live_uid: liveUid, uid }
    return askService('post', 'KADU_MNG_ACTION_LIST', ActionOptionsResponse, { params })
  }

  /** `liveId` is empty outside a live. The answer names the action that was carried out. */
  static handleManageAction(
    action: string,
    liveId: string,
    liveUid: number,
    uid: number,
    context?: PageContext,
  ): Promise<ServiceReply<ActionReply>> {
    const params = { action, live_id: liveId, live_uid: liveUid, uid }
    return askService('post', 'KADU_MNG_HANDLE', ActionReply, { params, context })
  }

  static removeMute(liveUid: number, uid: number): Promise<ServiceReply<ReplyStatus>> {
    return askService('get', 'KADU_MNG_DEL_CHAT', ReplyStatus, {
      params: { live_uid: liveUid, user_id: uid },
    })
  }

  /** Lets somebody in again who was kicked. */
  static removeKick(liveUid: number, uid: number): Promise<ServiceReply<ReplyStatus>> {
    return askService('get', 'KADU_MNG_DEL_KICK', ReplyStatus, {
      params: { live_uid: liveUid, user_id: uid },
    })
  }

  /** A page of those who gave most to a broadcaster. */
  static fetchBillboard(
    request: BillboardRequest,
    context: PageContext,
  ): Promise<ServiceReply<BoardRankResponse>> {
    const { id, start, type, subtyp, timestamp, liveid } = request
    const aggs = 'pvtfriend,user,guard,noble'
    const params = { id, start, count: 60, type, subtyp, timestamp, liveid, aggs }
    return askService('get', 'BUSI_BILLBOARD_LIST', BoardRankResponse, { params, context })
  }

  /** Sends the code of the security check. */
  static sendSmsCode(phone: string): Promise<ServiceReply<SecurityCodeReply>> {
    const params = { msgType: 'code', region: 'cn', codeLength: '6', phone }
    return askService('post', 'KADU_SMS_SEND_MSG', SecurityCodeReply, { params })
  }

  static checkSmsCode(
    userId: number,
    requestId: string | null,
    phone: string,
    code: string,
  ): Promise<ServiceReply<ReplyStatus>> {
    const params = { userId, requestId, phone, code }
    return askService('post', 'KADU_SMS_CHECK_CODE', ReplyStatus, { params })
  }
}
