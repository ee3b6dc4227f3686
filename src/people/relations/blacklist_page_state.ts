/*
 * Loads the blocked users when the page starts and, once a removal is confirmed, asks the service
 * to unblock that person and takes the row away.
 */
import { setBlock } from '../../app/session/follow'
import type { UserInfoModel } from '../../models/user_info_model'
import { UserNetManager } from '../../net/people/user_net_manager'
import { PageState } from '../../platform/pages/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { PagedList } from '../../ui/lists/paged_list'

export class BlacklistPageState extends PageState {
  readonly list = new PagedList(this, {
    ask: () => UserNetManager.loadBlacklist(this.context),
    read: ({ user: users }) => ({ rows: users }),
    keyOf: (user: UserInfoModel) => user.id,
  })

  protected override start(): void {
    void this.list.load()
  }

  readonly confirmRemove = (user: UserInfoModel): void =>
    showActionSheet(this.context, [
      { label: '删除', isDestructive: true, onTap: () => void this.remove(user) },
    ])

  async remove({ id }: UserInfoModel): Promise<void> {
    // The row goes only after setBlock has resolved to true, so a refused request leaves the
    // person listed. The list finds the row by the same id that keyOf gives.
    if (await setBlock(false, id, this.context, { toastType: 1 })) this.list.remove(id)
  }
}
