import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import { ageFromBirthDate } from '../../models/birth_date'
import { coverOrPortrait, nameOf, type UserInfoModel } from '../../models/user_info_model'
import type { ContributorEntry, LiveEndStat } from '../../net/live/live_end_stat'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { LongList } from '../../ui/lists/long_list'
import { PagedList } from '../../ui/lists/paged_list'
import { StandIn } from '../../ui/lists/paged_list_view'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { GenderAgeBadge } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { BlurCover } from '../../ui/pictures/blur_cover'
import { Icon } from '../../ui/pictures/icon'
import styles from './live_end_page.module.css'

export class LiveEndPageState extends PageState {
  /** Who has given how much. The answer also holds the figures of the live. */
  readonly contributors = new PagedList(this, {
    ask: () => LiveNetManager.loadLiveFigures(this.liveId, 'end_page', this.context),
    read: ({ list }: LiveEndStat) => ({ rows: list }),
    failureText: ({ message }) => message || '获取收益信息失败',
  })
  /** The next user's own page never shows another one. */
  readonly anchor: UserInfoModel | null = shared(UserManager).currentUser

  constructor(
    parent: PageState | PageContext,
    private readonly liveId: string,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.contributors.load()
  }

  get figures() {
    const [stat] = this.contributors.answers
    return [
      ['人看过', stat?.viewd_num],
      ['收益澜钻', stat?.gold_num],
      ['新粉丝', stat?.new_num],
    ] as const
  }
}

/** What a live has brought, for the one who has ended it. */
export const LiveEndPage = observer(function LiveEndPage({ liveId }: { liveId: string }) {
  const state = usePageState(parent => new LiveEndPageState(parent, liveId))
  const { contributors: list, figures, anchor, context } = state
  return (
    <div className={styles.page}>
      <BlurCover url={anchor && coverOrPortrait(anchor)} fallback="user_pic_default" />
      <div className={styles.body}>
        <h1 className={styles.title}>直播已结束</h1>
        <dl className={styles.figures}>
          {figures.map(([label, figure]) => (
            <div key={label}>
              <dt>{label}</dt>
              <dd>{figure ?? '--'}</dd>
            </div>
          ))}
        </dl>
        <h2 className={styles.heading}>用户贡献榜</h2>
        <div className={styles.box}>
          {list.standIn === 'empty' ? (
            <p className={styles.empty}>空空如也～</p>
          ) : list.standIn ? (
            <StandIn list={list} emptyText="" />
          ) : (
            <ScrollArea controller={list.scroll}>
              <LongList rows={list.rows} rowHeight={50}>
                {entry => <LiveEndContributorRow entry={entry} context={context} />}
              </LongList>
            </ScrollArea>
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
  context: PageContext
}

function LiveEndContributorRow({ entry: { rank, users: user, gold_num }, context }: RowProps) {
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
        <span className={styles.nick}>{nameOf(user)}</span>
        {user && <GenderAgeBadge age={ageFromBirthDate(user.birth)} gender={user.gender} />}
      </span>
      <span className={styles.gold}>{gold_num} 澜钻</span>
    </button>
  )
}
