import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { isFollowingRelation } from '../../models/user_relation'
import { sendChange } from '../../net/changes'
import { isFirstBlocked } from '../../net/people/blacklist_response'
import { Relations } from '../../net/people/relations'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { UserManager } from './user_manager'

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
  const relations = usersOwn(Relations)
  let before: boolean | null = null
  const reply = await sendChange({
    about: `relation ${uid}`,
    send: (): Promise<ServiceReply<unknown>> => {
      before = relations.follows(uid)
      return follow ? UserNetManager.follow(uid, context) : UserNetManager.unfollow(uid, context)
    },
    ask: () => UserNetManager.loadRelation(uid, context),
    isDone: ({ relation }) => isFollowingRelation(relation) === follow,
    onDone: () => tellFollow(uid, follow, before),
  })
  if (!reply.accepted)
    makeToast(reply.answered ? reply.text : `${follow ? '' : '取消'}关注失败，请重试`, { type })
  return reply.accepted
}

/**
 * Blocks a user or ends that. Whom a service then lets nobody follow any more, every page is told. False when it
 * failed: the user has been told why.
 */
export async function setBlock(
  block: boolean,
  uid: number,
  context: PageContext,
  { toastType: type = 0 } = {},
): Promise<boolean> {
  const ownUid = shared(UserManager).currentUser?.id ?? 0
  const reply = await sendChange({
    about: `relation ${uid}`,
    send: () => UserNetManager[block ? 'blockUser' : 'unblockUser']([uid], context),
    ask: () => UserNetManager.loadBlacklistStatus(ownUid, [uid], context),
    isDone: found => isFirstBlocked(found) === block,
    onDone: () => block && void tellEndedFollow(uid, context),
  })
  if (!reply.accepted) makeToast(reply.text, { type })
  return reply.accepted
}

/** The platform has it so now: every page hears of it, once. `before`: what was known when that was asked for. */
export function tellFollow(uid: number, followed: boolean, before = usersOwn(Relations).follows(uid)): void {
  const relations = usersOwn(Relations)
  // An answer may have told it first, and the figures with it.
  const isNew = relations.follows(uid) === !followed
  relations.change(uid, followed)
  if (before !== followed) AppEventBus.fire(new FollowChangeEvent(uid, followed, isNew))
}

async function tellEndedFollow(uid: number, context: PageContext): Promise<void> {
  const relations = usersOwn(Relations)
  const before = relations.follows(uid)
  await UserNetManager.loadRelation(uid, context)
  if (before !== false && relations.alive && relations.follows(uid) === false)
    AppEventBus.fire(new FollowChangeEvent(uid, false, before !== null))
}
