import { setBlock } from '../../app/session/follow'
import { UserManager } from '../../app/session/user_manager'
import { isFirstBlocked } from '../../net/people/blacklist_response'
import { ReportType, UserNetManager } from '../../net/people/user_net_manager'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { showReportSheet } from '../../ui/people/report_sheet'

const REASONS = ['侮辱谩骂', '语言低俗', '涉黄恐怖', '其他']

/** The menu of another user's profile: block and report. */
export class ProfileMenuState extends PageState {
  constructor(
    parent: PageState | PageContext,
    readonly uid: number,
  ) {
    super(parent)
  }

  get #ownUid(): number {
    return shared(UserManager).currentUser?.id ?? 0
  }

  /** Opens when the service has told whether the user is blocked. */
  readonly showMoreMenu = this.once(async wait => {
    const isStillHere = this.context.markPlace()
    const reply = await wait(UserNetManager.loadBlacklistStatus(this.#ownUid, [this.uid], this.context))
    if (!reply.accepted) return showToast(reply.answered ? reply.text : '服务异常', this.context)
    if (!(await wait(isStillHere()))) return
    const block = isFirstBlocked(reply.record)
      ? { label: '取消拉黑', onTap: () => void this.unblockShownUser() }
      : { label: '拉黑', onTap: () => void this.blockShownUser() }
    showActionSheet(this.context, [block, { label: '举报', onTap: () => this.showReportReasons() }])
  })

  async blockShownUser(): Promise<void> {
    if (await setBlock(true, this.uid, this.context)) showToast('拉黑成功', this.context)
  }

  async unblockShownUser(): Promise<void> {
    if (await setBlock(false, this.uid, this.context)) showToast('取消拉黑成功', this.context)
  }

  showReportReasons(): void {
    const report = { uid: this.#ownUid, reportUid: this.uid, type: ReportType.profile }
    showReportSheet(this.context, { reasons: REASONS, report })
  }
}
