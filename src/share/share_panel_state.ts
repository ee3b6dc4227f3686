import { observable } from 'mobx'
import { type Shared, ShareService } from '../app/session/share_service'
import type { ShareTarget } from '../channels/share_channel'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { usersOwn } from '../platform/shared'

export class SharePanelState extends PageState {
  /** The one that is on its way. */
  @observable accessor target: ShareTarget | null = null

  constructor(
    parent: PageState | PageContext,
    private readonly thing: Shared,
  ) {
    super(parent)
  }

  /** One at a time. The panel goes when the card has gone out. */
  readonly shareTo = this.once(async (wait, target: ShareTarget) => {
    this.target = target
    const close = () => this.context.route.close()
    await wait(usersOwn(ShareService).shareTo(this.context, this.thing, target, close))
    this.target = null
  })
}
