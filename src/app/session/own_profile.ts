import type { JsonObject } from '../../models/record'
import type { UserInfoResponse } from '../../models/user_info_model'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/page_state'
import { shared } from '../../platform/shared'
import { UserManager } from './user_manager'

/** Asks for the current user's profile. An answer that has been overtaken by a change does not count. */
export async function refreshOwnProfile(context: PageContext): Promise<void> {
  const { currentUser } = shared(UserManager)
  if (!currentUser) return
  const reply = await UserNetManager.loadUserInfo(currentUser.id, context)
  if (reply.accepted && shared(UserManager).currentUser === currentUser)
    shared(UserManager).updateUserInfo(reply.record)
}

/** Changes fields of the current user's profile. Every page shows the answer, also when the one that asked has gone. */
export async function saveOwnProfile(
  fields: JsonObject,
  context: PageContext,
): Promise<ServiceReply<UserInfoResponse>> {
  const reply = await UserNetManager.updateProfile(fields, context)
  if (reply.accepted) shared(UserManager).updateUserInfo(reply.record.user)
  return reply
}

/** As above, for the user's tags. */
export async function saveOwnTags(
  tags: readonly string[],
  context: PageContext,
): Promise<ServiceReply<unknown>> {
  const uid = shared(UserManager).currentUser?.id
  const reply = await UserNetManager.saveLikeTags(tags, context)
  const user = shared(UserManager).currentUser
  // The answer does not hold the user.
  if (reply.accepted && user?.id === uid && user)
    shared(UserManager).updateUserInfo({
      ...user,
      like_tags: [...tags],
      raw: { ...user.raw, like_tags: tags },
    })
  return reply
}
