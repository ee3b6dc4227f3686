import { observable, observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { present } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import { LiveNetManager } from '../../net/live/live_net_manager'
import type { TypedInfoItem } from '../../net/live/recommended_lives_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { useSeen } from '../../platform/pages/tap_guard'
import { RoomCoverCard } from '../../ui/people/room_cover_card'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './live_end_recommend_view.module.css'

export class LiveEndRecommendState extends PageState {
  @observableRef accessor recommendations: TypedInfoItem[] = []
  @observable accessor failed = false

  constructor(
    parent: PageState | PageContext,
    private readonly hostUid: number | null,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.loadRecommendations()
    this.own(onNetworkBack(() => this.failed && void this.loadRecommendations()))
  }

  loadRecommendations = this.latest(async wait => {
    const reply = await wait(LiveNetManager.fetchHallChange(this.hostUid, this.context))
    this.failed = !reply.accepted
    if (reply.accepted) this.recommendations = present(reply.record.data).filter(item => item.info)
  })

  get pairs(): TypedInfoItem[][] {
    const { recommendations } = this
    return recommendations.flatMap((_, place) =>
      place % 2 === 0 ? [recommendations.slice(place, place + 2)] : [],
    )
  }

  openRoom(item: TypedInfoItem): void {
    const rooms = present(this.recommendations.map(({ info }) => info))
    if (item.info) AppRouter.openRooms(this.context, { rooms, room: item.info, source: 'live_end_recommend' })
  }

  goHome(): void {
    AppRouter.popToMain(this.context)
  }
}

/** The live is over: other rooms, and the way home. */
export const LiveEndRecommendView = observer(function LiveEndRecommendView(props: {
  host: UserInfoModel | null
}) {
  const state = usePageState(parent => new LiveEndRecommendState(parent, props.host?.id ?? null))
  // Whoever says goodbye with hearts has not chosen another room.
  const isSeen = useSeen(1000)
  const hasOthers = state.recommendations.length > 0
  return (
    <div className={styles.view} inert={!isSeen}>
      <h1 className={styles.title}>直播已结束</h1>
      {(hasOthers || state.loadRecommendations.busy) && (
        <section className={styles.others} data-waiting={!hasOthers || undefined}>
          <h2 className={styles.hint}>看过此主播的用户，还喜欢看</h2>
          <div className={styles.rows}>
            {state.pairs.map(pair => (
              <div key={pair[0]?.info?.room_id} className={styles.row}>
                {pair.map(item => (
                  <RoomCoverCard key={item.info?.room_id} item={item} onTap={() => state.openRoom(item)} />
                ))}
              </div>
            ))}
          </div>
        </section>
      )}
      {state.failed && !state.loadRecommendations.busy && (
        <button type="button" className={styles.retry} onClick={() => state.loadRecommendations()}>
          推荐加载失败，点击重试
        </button>
      )}
      <button type="button" className={styles.home} onClick={() => state.goHome()}>
        <img src={localImageUrl('live_end_back')} alt="" />
        返回首页
      </button>
    </div>
  )
})
