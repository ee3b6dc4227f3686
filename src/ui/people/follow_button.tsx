import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { Relations } from '../../net/people/relations'
import { UserNetManager } from '../../net/people/user_net_manager'
import { askUntilHeard } from '../../net/service_reply'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { usersOwn } from '../../platform/shared'
import styles from './follow_buttons.module.css'

export class FollowButtonState extends PageState {
  /** The service does not say what the viewer is to the host. */
  @observable accessor #isRefused = false

  constructor(
    parent: PageState | PageContext,
    readonly hostUid: number,
    readonly onFollow: () => Promise<boolean>,
  ) {
    super(parent)
  }

  /** False until it is known that the viewer does not follow the host. */
  get showFollow(): boolean {
    const follows = usersOwn(Relations).follows(this.hostUid)
    return !this.follow.busy && (follows === false || (follows === null && this.#isRefused))
  }

  protected override start(): void {
    void this.loadRelation()
  }

  readonly follow = this.once(async wait => {
    await wait(this.onFollow())
  })

  readonly loadRelation = this.latest(async wait => {
    if (!this.hostUid) return
    const reply = await askUntilHeard(wait, () => UserNetManager.loadRelation(this.hostUid, this.context))
    this.#isRefused = !reply.accepted
  })
}

interface FollowButtonProps {
  hostUid: number
  /** When it fails the button comes back. */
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
