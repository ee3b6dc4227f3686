import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { UserManager } from '../../app/session/user_manager'
import { nameOf } from '../../models/user_info_model'
import { type LinkKind, LinkPkService } from '../../net/pk/link_pk_service'
import { askPatiently, isLost, UNTIL_HEARD } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { Button } from '../../ui/controls/button'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkInviteState } from './link_invite_state'
import styles from './random_match_panel.module.css'
import { tellFailure } from './tell_outcome'

interface RandomMatchPanelProps {
  kind: LinkKind
  state: LinkInviteState
}

/** Waits for anybody who wants the same. The panel is open for as long as the platform looks. */
export class RandomMatchPanelState extends PageState {
  /** Seconds. */
  @observable accessor elapsed = 0
  /** The platform has stopped looking. */
  #isOver = false
  /** It has not taken an end: who asks for it again can go, and the platform hears of it later. */
  #isStuck = false

  constructor(
    parent: PageState | PageContext,
    private readonly props: RandomMatchPanelProps,
  ) {
    super(parent)
  }

  protected override start(): void {
    const { route } = this.context
    this.every(1000, () => {
      this.elapsed++
    })
    // A camera that nobody looks at is linked to no stranger.
    this.onLifecycle(state => {
      if (state === 'paused') route.close()
    })
    route.onBack = () => {
      void this.cancelMatch()
      return false
    }
    const started = LinkPkService.match(this.context, this.props.kind, 'start')
    void route.closed.then(() => this.#giveUp(started))
    void this.startMatch(started)
  }

  readonly startMatch = this.once(async (wait, started: ReturnType<typeof LinkPkService.match>) => {
    const reply = await wait(started)
    if (reply.accepted) return
    this.#isOver = reply.answered
    tellFailure(reply, this.context)
    await wait(pause(300))
    this.context.route.close()
  })

  readonly cancelMatch = this.once(async wait => {
    const isSure = !this.startMatch.busy
    const reply = await wait(LinkPkService.match(this.context, this.props.kind, 'cancel'))
    if (!reply.accepted) {
      tellFailure(reply, this.context)
      if (!this.#isStuck) {
        this.#isStuck = true
        return
      }
    }
    this.#isOver = isSure && reply.accepted
    this.context.route.close()
  })

  /** Whatever has closed the panel. A start that was still under way may reach the platform after its end. */
  async #giveUp(started: ReturnType<typeof LinkPkService.match>): Promise<void> {
    const { kind, state } = this.props
    const isUnwanted = () => state.matching !== kind && !state.link.isInLinkOrPk
    if (this.#isOver || !isUnwanted()) return
    const cancel = async () => {
      if (!state.alive || !isUnwanted()) return
      await askPatiently(
        () => LinkPkService.match(this.context, kind, 'cancel'),
        () => state.alive && isUnwanted(),
        UNTIL_HEARD,
      )
    }
    const start = await started
    await cancel()
    if (!isLost(start)) return
    // A platform that gave up may still be at work on it, and would find a stranger for somebody who was told otherwise.
    await pause(UNTIL_HEARD.rest)
    await cancel()
  }
}

export const RandomMatchPanel = observer(function RandomMatchPanel(props: RandomMatchPanelProps) {
  const state = usePageState(parent => new RandomMatchPanelState(parent, props))
  const user = shared(UserManager).currentUser
  return (
    <section
      className={styles.box}
      style={{ backgroundImage: `url(${localImageUrl('pk_matching_bg')})` }}
      aria-label="匹配中"
    >
      <p>匹配中，成功后开始{props.kind === 'pk' ? 'PK' : '连线'}</p>
      <div className={styles.sides}>
        <p className={styles.side}>
          <Avatar url={user?.portrait} size={55} ring="rgb(255 255 255 / 60%)" />
          <span>{nameOf(user)}</span>
        </p>
        <p className={styles.side}>
          <Icon name="pk_avator_unknown" size={55} />
          <span role="timer">{state.elapsed}s</span>
        </p>
      </div>
      <Button className={styles.cancel} busy={state.cancelMatch.busy} onTap={() => void state.cancelMatch()}>
        取消匹配
      </Button>
    </section>
  )
})
