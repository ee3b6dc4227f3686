import { setBlock } from '../../app/session/follow'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { ReportType } from '../../net/people/user_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { showReportSheet } from '../../ui/people/report_sheet'

const REASONS = ['侮辱谩骂', '语言低俗', '涉黄', '恐怖', '其他']

/** The menu of a chat: report whom the user writes with, or hear no more of them. */
export function showChatMenu(context: PageContext, peerId: number): void {
  AnalyticsTracker.trackClick({ eid: 'msg_action' })
  const uid = shared(UserManager).currentUser?.id ?? 0
  const report = { uid, reportUid: peerId, type: ReportType.chat }
  showActionSheet(context, [
    { label: '举报', onTap: () => showReportSheet(context, { reasons: REASONS, report }) },
    { label: '拉黑', onTap: () => askToBlock(context, peerId) },
  ])
}

function askToBlock(context: PageContext, peerId: number): void {
  const block = async () => {
    if (await setBlock(true, peerId, context)) showToast('拉黑成功', context)
  }
  showActionSheet(context, [{ label: '确定', isDestructive: true, onTap: () => void block() }], {
    message: '拉黑之后，对方不能给你发送任何消息。',
  })
}
