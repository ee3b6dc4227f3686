import { observableRef } from 'mobx'
import { openServicePage } from '../../app/router/web_page'
import { sendChange } from '../../net/changes'
import { type ActivityTaskInfo, InviteActivityNetManager, RewardStatus } from '../../net/hall/invite_activity'
import type { ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { showToast } from '../../ui/dialogs/toast'

/** Until the service is asked again for tasks whose time is up. */
const ENDS = 3000

/** The activity of guarding a broadcaster. Only the service says how far the user has come. */
export class BindAnchorPageState extends PageState {
  @observableRef accessor info: ActivityTaskInfo | null = null
  /** Why the latest question brought nothing. */
  @observableRef accessor failure: ServiceFailure | null = null
  #dontAskAgain = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly anchorId: number,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.reload()
    this.own(onNetworkBack(() => (!this.info || this.failure) && void this.reload()))
  }

  readonly reload = this.latest(async wait => {
    this.#dontAskAgain()
    this.failure = null
    const reply = await wait(InviteActivityNetManager.loadActivityStatus(this.anchorId, this.context))
    if (!reply.accepted) {
      this.failure = reply
      return
    }
    const info = reply.record.data
    this.info = info
    // The phone's count may end a moment before the service's.
    if (info?.status === 0 && info.count_down <= 0)
      this.#dontAskAgain = this.after(ENDS, () => void this.reload())
  })

  readonly openDetails = (): void => void openServicePage(this.context, 'ACTIVITY_BIND_ANCHOR_PAGE')

  readonly receive = this.once(async wait => {
    const { anchorId, context } = this
    if (this.info?.reward?.button_status !== RewardStatus.ready) return
    const reply = await wait(
      sendChange({
        about: 'guardian',
        send: () => InviteActivityNetManager.taskReward(context),
        ask: () => InviteActivityNetManager.loadActivityStatus(anchorId, context),
        isDone: ({ data }) => data?.reward?.button_status === RewardStatus.received,
        onDone: this.#showReceived,
      }),
    )
    showToast(reply.accepted ? '领取成功，礼物已放入包裹' : reply.text, context)
    await wait(this.reload())
  })

  readonly #showReceived = (): void => {
    const { reward } = this.info ?? {}
    if (this.info && reward)
      this.info = { ...this.info, reward: { ...reward, button_status: RewardStatus.received } }
  }
}
