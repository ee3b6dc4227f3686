import { compareStructural, observableRef } from 'mobx'
import { News } from '../../base/news'
import { type JsonObject, newRecord } from '../../models/record'
import { AnchorApplyInfo, type AnchorApplyReply } from '../../net/anchor/anchor_apply_info'
import { AnchorinNetManager } from '../../net/anchor/anchorin_net_manager'
import { Changes } from '../../net/changes'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { UserManager } from './user_manager'

/** The user's application to become a broadcaster, over the pages of its steps. */
export class AnchorApplyStore extends UsersOwn {
  /** Empty before the first load. */
  @observableRef accessor record: AnchorApplyInfo = newRecord(AnchorApplyInfo)
  readonly #uid = shared(UserManager).currentUser?.id ?? 0
  readonly #changes = usersOwn(Changes)
  readonly #news = new News()

  setRecord(record: AnchorApplyInfo): void {
    this.#news.tell()
    this.record = record
  }

  /** Without an answer nobody knows how far it has come. */
  async load(context: PageContext): Promise<ServiceReply<AnchorApplyReply>> {
    const isNews = this.#news.expect()
    const reply = await AnchorinNetManager.appGetAnchor(context, this.#uid)
    // A refusal may mean that there is none, but takes nothing away that is known.
    const isTold = reply.accepted && (reply.record.dm_error === 0 || this.record.step === null)
    if (isTold && isNews()) this.record = reply.record.data ?? newRecord(AnchorApplyInfo)
    return reply
  }

  /**
   * Hands in what one step asks for, with the step that it completes; the application then has what is `kept`. What the
   * platform has already is not sent again: it would go back to that step.
   */
  async submit(
    context: PageContext,
    step: number,
    fields: JsonObject,
    kept: Partial<AnchorApplyInfo>,
  ): Promise<ServiceReply<unknown>> {
    const has = (found: AnchorApplyInfo | null) =>
      (found?.step ?? -1) >= step &&
      Object.entries(kept).every(
        ([name, value]) => value === null || compareStructural(found?.[name as keyof AnchorApplyInfo], value),
      )
    if (has(this.record)) return { accepted: true, record: this.record }
    return this.#changes.send({
      about: 'application',
      send: () => AnchorinNetManager.appSubmitAnchor(context, { uid: this.#uid, ...fields, step }),
      ask: () => AnchorinNetManager.appGetAnchor(context, this.#uid),
      isDone: ({ data }) => has(data),
      onDone: () => this.setRecord({ ...this.record, ...kept, step }),
    })
  }
}
