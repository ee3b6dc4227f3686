import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { PageContext } from '../../platform/page_state'

/** Follows a user or ends that, and tells every page. False when it failed: the user has been told why. */
export async function setFollow(follow: boolean, uid: number, context: PageContext): Promise<boolean> {
  const reply = await (follow ? UserNetManager.follow(uid, context) : UserNetManager.unfollow(uid, context))
  if (reply.accepted) AppEventBus.fire(new FollowChangeEvent(uid, follow))
  else makeToast(reply.text)
  return reply.accepted
}
