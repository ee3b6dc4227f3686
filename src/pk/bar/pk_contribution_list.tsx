import { observer } from 'mobx-react-lite'
import { setFollow } from '../../app/session/follow'
import type { LiveRoom } from '../../live/live_room'
import { isFollowingRelation, relationAfter, UserRelation } from '../../models/user_relation'
import { LinkPkService, type PkContributionEntry } from '../../net/pk/link_pk_service'
import { type PageContext, PageState } from '../../platform/page_state'
import { usePageState } from '../../platform/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { LongList } from '../../ui/lists/long_list'
import { PagedList } from '../../ui/lists/paged_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { FollowToggleButton } from '../../ui/people/follow_toggle_button'
import { UserLevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import styles from './pk_contribution_list.module.css'

/** So many characters of a name are shown. */
const NICK = 8

export interface PkContributionListProps {
  room: LiveRoom
  /** The broadcaster for whom they have given, and that one's room. */
  uid: number
  liveId: string
  pkId: string
}

class PkContributionListState extends PageState {
  readonly list = new PagedList(this, {
    ask: () => LinkPkService.pkRankList(this.context, this.side.uid, this.side.liveId, this.side.pkId),
    read: ({ list }) => ({ rows: list }),
    keyOf: ({ user }: PkContributionEntry) => user?.id ?? 0,
  })

  constructor(
    parent: PageState | PageContext,
    readonly side: PkContributionListProps,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.list.load()
  }

  async follow({ user, relation }: PkContributionEntry): Promise<boolean> {
    const uid = user?.id ?? 0
    const isDone = await setFollow(true, uid, this.context)
    if (isDone) this.list.change(uid, row => ({ ...row, relation: relationAfter(relation, true) }))
    return isDone
  }
}

/** Who has given for one side of the PK. */
export const PkContributionList = observer(function PkContributionList(props: PkContributionListProps) {
  const state = usePageState(parent => new PkContributionListState(parent, props))
  const { list } = state
  const { room } = props
  return (
    <Sheet dark height={386} title="本场PK贡献">
      <PagedListView list={list} emptyText="暂无贡献">
        <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={68}>
          {(entry, place) => (
            <div className={styles.row}>
              <span className={styles.place}>{place + 1}</span>
              <Avatar
                url={entry.user?.portrait}
                size={40}
                label={entry.user?.nick ?? ''}
                onTap={() => room.showPerson(entry.user)}
              />
              <span className={styles.texts}>
                <span className={styles.name}>
                  <span className={styles.nick}>{[...(entry.user?.nick ?? '')].slice(0, NICK).join('')}</span>
                  <UserLevelBadge level={entry.user?.level} height={16} />
                </span>
                <span className={styles.value}>{entry.gold_num ?? 0} PK值</span>
              </span>
              {entry.user?.id !== room.ownUid && (
                <FollowToggleButton
                  followed={isFollowingRelation(entry.relation)}
                  followedLabel={entry.relation === UserRelation.mutual ? '相互关注' : '已关注'}
                  name={entry.user?.nick ?? ''}
                  followsOnly
                  onToggle={() => state.follow(entry)}
                />
              )}
            </div>
          )}
        </LongList>
      </PagedListView>
    </Sheet>
  )
})
