import { observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import { formatCount } from '../../base/utils/format_count'
import { ageFromBirthDate } from '../../models/birth_date'
import { coverOrPortrait, type UserInfoModel } from '../../models/user_info_model'
import type { ContributorEntry, LiveEndStat } from '../../net/live/live_end_stat'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { askPatiently } from '../../net/service_reply'
import { loadWithNetwork } from '../../platform/connectivity'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import { shared } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { LongList } from '../../ui/lists/long_list'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { GenderAgeBadge } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { BlurCover } from '../../ui/pictures/blur_cover'
import { Icon } from '../../ui/pictures/icon'
import styles from './live_end_page.module.css'

class LiveEndPageState extends PageState {
  @observableRef accessor stat: LiveEndStat | null = null
  /** The next user's own page never shows another one. */
  readonly anchor: UserInfoModel | null = shared(UserManager).currentUser

  constructor(
    parent: PageState | PageContext,
    private readonly liveId: string,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.own(loadWithNetwork(() => this.loadIncome()))
  }

  async loadIncome(): Promise<boolean> {
    const ask = () => LiveNetManager.fetchLiveFigures(this.liveId, 'end_page', this.context)
    const reply = await askPatiently(ask, () => this.alive)
    if (reply.accepted) this.stat = reply.record
    else showToast(reply.message || '获取收益信息失败', this.context)
    return reply.accepted
  }
}

/** What a live has brought, for the one who has ended it. */
export const LiveEndPage = observer(function LiveEndPage({ liveId }: { liveId: string }) {
  const state = usePageState(parent => new LiveEndPageState(parent, liveId))
  const { stat, anchor, context } = state
  const figures = [
    ['人看过', stat?.viewd_num],
    ['收益澜钻', stat?.gold_num],
    ['新粉丝', stat?.new_num],
  ] as const
  return (
    <div className={styles.page}>
      <BlurCover url={anchor && coverOrPortrait(anchor)} shown />
      <div className={styles.body}>
        <h1 className={styles.title}>直播已结束</h1>
        <dl className={styles.figures}>
          {figures.map(([label, figure]) => (
            <div key={label}>
              <dt>{label}</dt>
              <dd>{formatCount(figure ?? 0)}</dd>
            </div>
          ))}
        </dl>
        <h2 className={styles.heading}>用户贡献榜</h2>
        <div className={styles.box}>
          {stat?.list?.length ? (
            <ScrollArea>
              <LongList rows={stat.list} rowKey={({ users }) => users?.id ?? 0} rowHeight={50}>
                {(entry, place) => <LiveEndContributorRow entry={entry} rank={place + 1} context={context} />}
              </LongList>
            </ScrollArea>
          ) : (
            <p className={styles.empty}>空空如也～</p>
          )}
        </div>
        <button type="button" className={styles.back} onClick={() => AppRouter.popToMain(context)}>
          <Icon name="live_end_back" size={44} />
          返回首页
        </button>
      </div>
    </div>
  )
})

interface RowProps {
  entry: ContributorEntry
  rank: number
  context: PageContext
}

function LiveEndContributorRow({ entry: { users: user, gold_num }, rank, context }: RowProps) {
  return (
    <button
      type="button"
      className={styles.row}
      disabled={!user?.id}
      onClick={() => user?.id && AppRouter.openUserProfile(context, user.id)}
    >
      <span className={styles.rank}>{rank}</span>
      <Avatar url={user?.portrait} size={30} />
      <span className={styles.person}>
        <span className={styles.nick}>{user?.nick}</span>
        {user && <GenderAgeBadge age={ageFromBirthDate(user.birth)} gender={user.gender} />}
      </span>
      <span className={styles.gold}>{formatCount(gold_num)} 澜钻</span>
    </button>
  )
}
