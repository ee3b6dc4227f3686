import { observable } from 'mobx'
import { type Shared, ShareService } from '../app/session/share_service'
import type { ShareTarget } from '../channels/share_channel'
import { type PageContext, PageState } from '../platform/page_state'
import { usersOwn } from '../platform/shared'

export class SharePanelState extends PageState {
  @observable accessor #target: ShareTarget | null = null

  constructor(
    parent: PageState | PageContext,
    private readonly thing: Shared,
  ) {
    super(parent)
  }

  /** The one that is on its way. */
  get target(): ShareTarget | null {
    return usersOwn(ShareService).shareTo.busy ? this.#target : null
  }

  /** One at a time. The panel goes when the card has gone out. */
  shareTo(target: ShareTarget): void {
    const { shareTo } = usersOwn(ShareService)
    if (shareTo.busy) return
    this.#target = target
    void shareTo(this.context, this.thing, target, () => this.context.route.close())
  }
}
