import { observableRef } from 'mobx'
import { OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import type { NobleLevelProgress } from '../../net/money/noble_records'
import { UserNetManager } from '../../net/people/user_net_manager'
import { askPatiently, askUntilHeard } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'

/** How far the user has come as a noble; a new panel shows what the last one knew. */
export class NobleStripState extends UsersOwn {
  @observableRef accessor progress: NobleLevelProgress | null = null

  /** A new rank is soon seen on all the user's badges. */
  readonly load = this.latest(async (wait, context: PageContext) => {
    const uid = shared(UserManager).currentUser?.id ?? 0
    const ask = () => UserNetManager.loadNobleLevelInfo(uid, context, { aggs: 'iconn' })
    const reply = await wait(askPatiently(ask, () => this.alive))
    if (reply.accepted) {
      const { data } = reply.record
      this.progress = data
      const known = shared(UserManager).currentUser?.noble?.level ?? 0
      if ((data?.level ?? 0) !== known) await askUntilHeard(wait, () => usersOwn(OwnProfile).load(context))
      return
    }
    nativeLogInfo(`lorvan == Gift loadNobleInfo error ${reply.code} ${reply.message}`)
    if (context.mounted && reply.text) showToast(reply.message, context)
  })
}
