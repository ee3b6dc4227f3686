import { int, list, present, type RecordOf, record, text } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'

export const ActivityTask = record({
  current_count: int,
  target_count: int,
  /** 0: not done yet. */
  task_status: int.or(0),
  task_name: text,
  tips: text,
  unit: text,
})
export type ActivityTask = RecordOf<typeof ActivityTask>

export const RewardStatus = { ready: 1, received: 2 } as const

export const ActivityReward = record({
  /** See `RewardStatus`; with any other it has still to be earned. */
  button_status: int,
  num: int,
  gift_type: text,
  gift_url: text,
})
export type ActivityReward = RecordOf<typeof ActivityReward>

export const ActivityAnchorInfo = record({ id: int.or(0), name: text, thumb: text })
export type ActivityAnchorInfo = RecordOf<typeof ActivityAnchorInfo>

/** How far the user has come. */
export const ActivityTaskInfo = record({
  /** Seconds that are left for the tasks. */
  count_down: int.or(0),
  /** 0: bound, the tasks run; 1: bound; 2: over without a reward; 3: not bound yet. */
  status: int,
  task_list: list(ActivityTask).or([]).to(present),
  reward: ActivityReward,
  user_info: ActivityAnchorInfo,
})
export type ActivityTaskInfo = RecordOf<typeof ActivityTaskInfo>

export const ActivityStatusResponse = record({ ...replyStatus, data: ActivityTaskInfo })
export type ActivityStatusResponse = RecordOf<typeof ActivityStatusResponse>

/** An activity in which a viewer guards one broadcaster, and does something for them. */
export class InviteActivityNetManager {
  static loadActivityStatus(
    anchorId: number,
    context: PageContext,
  ): Promise<ServiceReply<ActivityStatusResponse>> {
    const params = { anchorid: anchorId }
    const accepts = ({ data }: ActivityStatusResponse) => data !== null
    return askService('get', 'ACTIVITY_BIND_ANCHOR_TASK', ActivityStatusResponse, {
      params,
      context,
      accepts,
    })
  }

  static bindAnchor(anchorUid: number, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'ACTIVITY_BIND_ANCHOR', ReplyStatus, {
      params: { anchor_id: anchorUid },
      context,
    })
  }

  static taskReward(context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('get', 'ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD', ReplyStatus, { params: {}, context })
  }
}
