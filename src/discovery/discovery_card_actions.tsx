import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../app/router/app_router'
import { setFollow } from '../app/session/follow'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { Relations } from '../net/people/relations'
import { pause } from '../platform/deferred'
import { SvgaPlayer } from '../platform/movies/svga_player'
import { SvgaView } from '../platform/movies/svga_view'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { usersOwn } from '../platform/shared'
import { Icon } from '../ui/pictures/icon'
import styles from './discovery_card_actions.module.css'
import type { DiscoveryPerson } from './discovery_person'
import { LIKE } from './discovery_tab_state'

const LIKE_TIME = 1500
/** From the beginning of the heart's movie. */
const FADE_BEGINS = 800

export class DiscoveryCardActionsState extends PageState {
  readonly like = new SvgaPlayer()
  @observable accessor isFading = false

  constructor(
    parent: PageState | PageContext,
    readonly uid: number,
  ) {
    super(parent)
  }

  protected override release(): void {
    this.like.clear()
  }

  /** Busy until the heart has been celebrated and gone. */
  readonly follow = this.once(async wait => {
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: this.uid,
      action: 1,
      obj_type: 'discovery',
    })
    const movie = this.like.load(LIKE, { duration: LIKE_TIME })
    if (!(await wait(setFollow(true, this.uid, this.context)))) return
    void movie.then(() => this.like.playOnce())
    await wait(pause(FADE_BEGINS))
    this.isFading = true
    await wait(pause(LIKE_TIME - FADE_BEGINS))
    this.isFading = false
  })
}

/** Follows the person of a card, and writes to them. */
export const DiscoveryCardActions = observer(function DiscoveryCardActions(props: {
  person: DiscoveryPerson
}) {
  const { user } = props.person
  const state = usePageState(parent => new DiscoveryCardActionsState(parent, user.id))
  const { follow, like, isFading, context } = state
  const isFollowed = usersOwn(Relations).follows(user.id) === true
  return (
    <div className={styles.actions}>
      {(!isFollowed || follow.busy) && (
        <button
          type="button"
          className={styles.action}
          data-waiting={(!isFollowed && follow.busy) || undefined}
          data-fading={isFading || undefined}
          onClick={() => follow()}
        >
          <span className={styles.heart}>
            <Icon name="like_button" size={[30, 26.5]} />
            <SvgaView player={like} className={styles.like} />
          </span>
          {isFollowed ? '已关注' : '关注'}
        </button>
      )}
      <button
        type="button"
        className={styles.action}
        onClick={() => AppRouter.openPage(context, 'privateChat', { peer: user })}
      >
        <Icon name="chat_button" size={[30, 29]} />
        聊天
      </button>
    </div>
  )
})
