import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { isFollowingRelation } from '../../models/user_relation'
import { UserNetManager } from '../../net/people/user_net_manager'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import styles from './follow_buttons.module.css'

/** A room may be entered where the network has a gap. */
const RETRY = 5000

export class FollowButtonState extends PageState {
  /** False until it is known that the viewer does not follow the host. */
  @observable accessor showFollow = false

  constructor(
    parent: PageState | PageContext,
    readonly hostUid: number,
    readonly onFollow: () => Promise<boolean>,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.on(AppEventBus, FollowChangeEvent, ({ uid, followed }) => {
      if (uid === this.hostUid && followed) this.showFollow = false
    })
    void this.loadRelation()
  }

  readonly follow = this.once(async wait => {
    this.showFollow = false
    this.showFollow = !(await wait(this.onFollow()))
  })

  readonly loadRelation = this.latest(async wait => {
    if (!this.hostUid) return
    const reply = await wait(UserNetManager.loadRelation(this.hostUid, this.context))
    if (reply.accepted) this.showFollow = !isFollowingRelation(reply.record.relation)
    else if (reply.answered) this.showFollow = true
    else this.after(RETRY, () => void this.loadRelation())
  })
}

export interface FollowButtonProps {
  hostUid: number
  /** False when it failed: the button comes back. */
  onFollow: () => Promise<boolean>
}

/** Beside a host's name, as long as the viewer does not follow the host. Give it the host's id as its key. */
export const FollowButton = observer(function FollowButton(props: FollowButtonProps) {
  const state = usePageState(parent => new FollowButtonState(parent, props.hostUid, () => props.onFollow()))
  if (!state.showFollow) return null
  return (
    <button type="button" className={styles.pill} data-reach onClick={() => state.follow()}>
      关注
    </button>
  )
})
