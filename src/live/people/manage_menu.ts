import { setBlock } from '../../app/session/follow'
import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import type { ActionOption } from '../../net/live/room_manage_info'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import type { ManagedRoom } from './managed_users_state'
import { showMemberMenu } from './member_menu'
import { type Outcome, sendMeasure } from './send_measure'

/** What to say when the service has carried out an action, and how the lists of the room then look. */
const DONE: Record<string, { text: string; outcome: Outcome }> = {
  set_manager: { text: '处理成功', outcome: ['managers', true] },
  del_manager: { text: '处理成功', outcome: ['managers', false] },
  chat_forbid_5m: { text: '禁言成功', outcome: ['forbids', true, false] },
  chat_forbid_forever: { text: '禁言成功', outcome: ['forbids', true, true] },
  kick_user_24h: { text: '踢出成功', outcome: ['kicks', true, false] },
  kick_user_forever: { text: '踢出成功', outcome: ['kicks', true, true] },
}

/** What to ask before an action. Those that are not here are carried out at once. */
const QUESTIONS: Record<string, (name: string) => string> = {
  black_user: () => '拉黑之后，对方不能进入你的直播间，也不能关注、评论和私信你',
  set_manager: name => `确认将“${name}”设为直播间管理员`,
  del_manager: name => `确认将“${name}”的直播间管理员权限撤销`,
}

/** What somebody who keeps order in a room may do to one of its people. The service says what, and how it is called. */
export class ManageMenu {
  constructor(
    readonly context: PageContext,
    readonly user: UserInfoModel,
    /** Where the measures count. */
    readonly home: ManagedRoom,
  ) {}

  show(options: readonly ActionOption[]): void {
    showActionSheet(
      this.context,
      options.map(({ action, name }) => ({
        label: name ?? '',
        acts: true,
        onTap: () => this.#choose(action ?? ''),
      })),
      { dark: true },
    )
  }

  #choose(action: string): void {
    const question = QUESTIONS[action]
    const carryOut = () => void this.#carryOut(action)
    if (action === 'view_members') showMemberMenu(this.context, this.home)
    else if (!question) carryOut()
    else
      showActionSheet(this.context, [{ label: '确定', isDestructive: true, onTap: carryOut }], {
        message: question(nameOf(this.user)),
        dark: true,
      })
  }

  async #carryOut(action: string): Promise<void> {
    const { context, user } = this
    if (action === 'black_user') {
      if (await setBlock(true, user.id, context)) showToast('拉黑成功', context)
    } else if (action === 'del_black_user') {
      if (await setBlock(false, user.id, context)) showToast('解除拉黑', context)
    } else {
      const { liveId, hostUid } = this.home
      const send = () => RoomManageNetManager.handleManageAction(action, liveId, hostUid, user.id)
      const outcome = DONE[action]?.outcome ?? null
      const reply = await sendMeasure(this.home, user.id, { outcome, send }, context)
      // The service may have done something else than it was asked for.
      showToast(reply.accepted ? DONE[reply.record.action || action]?.text : reply.text, context)
    }
  }
}
