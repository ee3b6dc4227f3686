import { observableRef } from 'mobx'
import { type JsonObject, newRecord } from '../../models/record'
import { AnchorApplyInfo } from '../../net/anchor/anchor_apply_info'
import { AnchorinNetManager } from '../../net/anchor/anchorin_net_manager'
import type { PageContext } from '../../platform/page_state'
import { shared, UsersOwn } from '../../platform/shared'
import { UserManager } from './user_manager'

/** The user's application to become a broadcaster, over the pages of its steps. */
export class AnchorApplyStore extends UsersOwn {
  /** Empty before the first load. */
  @observableRef accessor record: AnchorApplyInfo = newRecord(AnchorApplyInfo)
  /** Whether anybody has told yet how far it has come. */
  isKnown = false

  setRecord(record: AnchorApplyInfo | null): void {
    this.record = record ?? newRecord(AnchorApplyInfo)
    this.isKnown = true
  }

  /** Without an answer, what is known stays. So does what has been handed in since the question. */
  readonly load = this.latest(async (wait, context: PageContext) => {
    const uid = shared(UserManager).currentUser?.id
    if (!uid) return
    const { record } = this
    const reply = await wait(AnchorinNetManager.appGetAnchor(context, uid))
    if (reply.accepted && this.record === record) this.setRecord(reply.record.data)
  })

  /** Hands in what one step asks for. What the service has taken is `kept`, with the step that it completes. */
  async submit(context: PageContext, step: number, fields: JsonObject, kept: Partial<AnchorApplyInfo>) {
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await AnchorinNetManager.appSubmitAnchor(context, { uid, ...fields, step })
    if (reply.accepted) this.setRecord({ ...this.record, ...kept, step })
    return reply
  }
}
