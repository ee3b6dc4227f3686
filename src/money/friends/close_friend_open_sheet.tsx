import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { CurrentRoom } from '../../app/session/current_room'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { IconButton } from '../../ui/controls/icon_button'
import { Sheet } from '../../ui/dialogs/sheet'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './close_friend_open_sheet.module.css'
import { showHoneyFriendGuide } from './honey_friend_explanations'

const PRIVILEGES = [
  ['honey_friend_privilege_photo', '私密照'],
  ['honey_friend_privilege_icon', '专属标识'],
  ['honey_friend_privilege_chat_enable', '专属弹幕'],
] as const

/** What can be done on the sheet. It closes when the user has become the broadcaster's close friend. */
export class CloseFriendOpenActions extends PageState {
  constructor(
    parent: PageState | PageContext,
    readonly anchorUid: number,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.on(AppEventBus, HoneyFriendBoughtEvent, ({ uid }) => {
      if (uid === this.anchorUid) this.context.route.close()
    })
  }

  readonly openPage = (): void => {
    const room = shared(CurrentRoom).watchedRoom
    AnalyticsTracker.trackClick({
      eid: 'live_dish_click',
      live_id: room?.room_id ?? null,
      live_uid: room?.userInfo?.id ?? null,
      source: 'opening_vadaz',
    })
    AppRouter.openPage(this.context, 'privateAlbum', { uid: this.anchorUid })
  }

  readonly buy = (): void =>
    AppRouter.openPage(this.context, 'honeyFriendPurchase', { anchorUid: this.anchorUid })

  readonly explain = (): void => showHoneyFriendGuide(this.context)
}

/** Over a live room: what its broadcaster's close friends get, and the ways to the album and to the purchase. */
export function CloseFriendOpenSheet({ anchorUid }: PageValues['honeyFriendOffer']) {
  const { openPage, buy, explain } = usePageState(parent => new CloseFriendOpenActions(parent, anchorUid))
  const ground = `url(${localImageUrl('honey_friend_guide_open_bg', 'jpg')})`
  return (
    <Sheet height={375} dark className={styles.sheet}>
      <div className={styles.content} style={{ backgroundImage: ground }}>
        <button type="button" className={styles.album} onClick={openPage}>
          <Icon name="user_homepage_secret_img" label="私密档案" />
        </button>
        <Icon name="honey_friend_privilege_tip" size={[80, 30]} label="蜜友特权" />
        <ul className={styles.privileges}>
          {PRIVILEGES.map(([icon, label]) => (
            <li key={icon}>
              <Icon name={icon} size={[60, 30]} />
              {label}
            </li>
          ))}
        </ul>
        <p className={styles.invitation}>
          开通蜜友 即可查看主播私照
          <IconButton
            className={styles.question}
            icon="dark_answer_question"
            size={16}
            label="蜜友说明"
            onTap={explain}
          />
        </p>
        <button type="button" className={styles.buy} onClick={buy}>
          开通蜜友
          <small> 600钻石/月</small>
        </button>
      </div>
    </Sheet>
  )
}
