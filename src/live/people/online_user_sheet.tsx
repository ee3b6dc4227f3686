import { reaction } from 'mobx'
import { observer } from 'mobx-react-lite'
import { truncateText } from '../../base/utils/common_util'
import { nameOf } from '../../models/user_info_model'
import type { RoomGoldUsers } from '../../net/live/audience_list_response'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { LongList } from '../../ui/lists/long_list'
import { PagedList } from '../../ui/lists/paged_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { NobleIcon, UserLevelBadge } from '../../ui/people/level_badges'
import { HoneyFriendIcon } from '../../ui/people/user_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { sheetHeight } from '../distances'
import type { LiveRoom } from '../live_room'
import styles from './online_user_sheet.module.css'

export class OnlineUserSheetState extends PageState {
  readonly list = new PagedList(this, {
    ask: () => LiveNetManager.fetchLiveStatistic(this.room.liveId, 'users', this.context),
    read: ({ list }) => ({ rows: list?.filter(person => person?.users) ?? null }),
    keyOf: ({ users: user, rank }: RoomGoldUsers) => user?.id || -rank,
    changesInPlace: true,
  })

  constructor(
    parent: PageState | PageContext,
    readonly room: LiveRoom,
  ) {
    super(parent)
  }

  protected override start(): void {
    // Whoever was thrown out from a card above it is gone.
    const load = (isInFront: boolean) => isInFront && void this.list.load()
    this.own(reaction(() => this.context.isInFront, load, { fireImmediately: true }))
  }
}

/** Those who are in a live room, with the diamonds that they gave there. */
export const OnlineUserSheet = observer(function OnlineUserSheet({ room }: { room: LiveRoom }) {
  const { list } = usePageState(parent => new OnlineUserSheetState(parent, room))
  return (
    <Sheet height={sheetHeight(room, 424)} title="在线列表">
      <PagedListView list={list} emptyText="空空如也～">
        <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={60}>
          {person => <Row person={person} onOpen={() => room.showPerson(person.users)} />}
        </LongList>
      </PagedListView>
    </Sheet>
  )
})

/** The first place is the broadcaster's: it has a mark, and the numbers begin below it. */
function Row({ person, onOpen }: { person: RoomGoldUsers; onOpen: () => void }) {
  const { rank, users: user, gold_num } = person
  return (
    <button type="button" className={styles.row} onClick={onOpen}>
      <span className={styles.rank}>{rank === 1 ? <span className={styles.first} /> : rank - 1}</span>
      <Avatar url={user?.portrait} size={40} />
      <span className={styles.texts}>
        <span className={styles.nick}>{truncateText(nameOf(user), 9, '...')}</span>
        <span className={styles.badges}>
          <UserLevelBadge level={user?.level} height={16} />
          <NobleIcon user={user} />
          <HoneyFriendIcon user={user} />
        </span>
      </span>
      <span className={styles.gold}>
        <Icon name="diamond_xi_icon" size={13} />
        {gold_num ?? 0}
      </span>
    </button>
  )
}
