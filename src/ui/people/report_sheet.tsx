import { sendChange } from '../../net/changes'
import { UserNetManager, type UserReport } from '../../net/people/user_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { showActionSheet } from '../dialogs/action_sheet'
import { showToast } from '../dialogs/toast'

interface ReportSheetOptions {
  /** What the user can choose from, each place its own. */
  reasons: readonly string[]
  report: Omit<UserReport, 'content'>
}

/** Asks why somebody is reported, sends it and gives thanks, or says why it failed. */
export function showReportSheet(context: PageContext, { reasons, report }: ReportSheetOptions): void {
  const send = async (content: string) => {
    const reply = await sendChange({
      about: `report ${report.reportUid}`,
      send: () => UserNetManager.reportUser({ ...report, content }, context),
    })
    showToast(reply.accepted ? '感谢您的举报，我们会尽快做出处理' : reply.text, context)
  }
  showActionSheet(
    context,
    reasons.map(label => ({ label, acts: true, onTap: () => void send(label) })),
  )
}
