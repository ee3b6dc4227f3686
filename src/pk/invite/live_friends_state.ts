import { observableRef } from 'mobx'
import type { UserInfoModel } from '../../models/user_info_model'
import { LinkPkService, type LiveFriendList } from '../../net/pk/link_pk_service'
import { reasonOf, type ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { PageState } from '../../platform/pages/page_state'
import { showToast } from '../../ui/dialogs/toast'

export const NO_FRIENDS = '暂无好友在直播'

/** The friends who can be invited: those who are live, too. */
export class LiveFriendsState extends PageState {
  /** Null until the platform has told. */
  @observableRef accessor reply: LiveFriendList | null = null
  @observableRef accessor failure: ServiceFailure | null = null

  protected override start(): void {
    void this.loadLiveFriends()
    this.own(onNetworkBack(() => this.failure && void this.loadLiveFriends()))
  }

  readonly loadLiveFriends = this.latest(async wait => {
    this.failure = null
    const reply = await wait(LinkPkService.liveFriends(this.context))
    if (reply.accepted) this.reply = reply.record
    else showToast(reasonOf(reply, ''), this.context)
    this.failure = reply.accepted ? null : reply
  })

  get friends(): readonly UserInfoModel[] {
    return this.reply?.friends ?? []
  }
}
