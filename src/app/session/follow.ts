import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { isFollowingRelation } from '../../models/user_relation'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { PageContext } from '../../platform/page_state'

/**
 * Follows a user or ends that, and tells every page. False when it failed: the user has been told why, in a toast of the
 * host's `toastType`.
 */
export async function setFollow(
  follow: boolean,
  uid: number,
  context: PageContext,
  { toastType: type = 0 } = {},
): Promise<boolean> {
  const reply = await (follow ? UserNetManager.follow(uid, context) : UserNetManager.unfollow(uid, context))
  if (reply.accepted) AppEventBus.fire(new FollowChangeEvent(uid, follow))
  else makeToast(reply.answered ? reply.text : `${follow ? '' : '取消'}关注失败，请重试`, { type })
  return reply.accepted
}

/**
 * Blocks a user or ends that. Whom a service then lets nobody follow any more, every page is told. False when it
 * failed: the user has been told why.
 */
export async function setBlock(block: boolean, uid: number, context: PageContext): Promise<boolean> {
  const reply = await UserNetManager[block ? 'blockUser' : 'unblockUser']([uid], context)
  if (!reply.accepted) void makeToast(reply.text)
  else if (block) void tellEndedFollow(uid, context)
  return reply.accepted
}

async function tellEndedFollow(uid: number, context: PageContext): Promise<void> {
  const reply = await UserNetManager.loadRelation(uid, context)
  if (reply.accepted && !isFollowingRelation(reply.record.relation))
    AppEventBus.fire(new FollowChangeEvent(uid, false))
}
