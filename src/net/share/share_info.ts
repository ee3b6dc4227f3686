import { details, int, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'

/** The card of a person or of a live room, as the platform words it. */
export const ShareInfo = record({
  ...details({ height: int, width: int }),
  share_des: text,
  share_img: text,
  share_link: text,
  share_title: text,
})
export type ShareInfo = RecordOf<typeof ShareInfo>

export const ShareInfoReply = record({ ...replyStatus, data: ShareInfo })
export type ShareInfoReply = RecordOf<typeof ShareInfoReply>

interface ShareInfoParams {
  userId: number
  sharedUserId: number
  /** Null for a profile. */
  liveId: string | null
  /** 1 WeChat, 2 QQ. */
  shareType: 1 | 2
}

export function loadShareInfo(
  params: ShareInfoParams,
  context: PageContext,
): Promise<ServiceReply<ShareInfoReply>> {
  return askService('get', 'KADU_SHARE_INFO', ShareInfoReply, { params: { ...params }, context })
}
