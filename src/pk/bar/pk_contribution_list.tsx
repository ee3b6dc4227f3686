/*
 * Lists in a sheet who has given for one side of a PK, with rank, level and value, and a follow
 * button where one can be offered. The component makes a PkContributionListState, whose
 * constructor copies the room, the side's room and the PK's id, so that the list keeps to the PK
 * it was opened for. Ranks are shown as the service gives them; nothing is sorted here.
 */
import { observer } from 'mobx-react-lite'
import { setFollow } from '../../app/session/follow'
import { truncateText } from '../../base/utils/common_util'
import type { LiveRoom } from '../../live/live_room'
import type { ManagedRoom } from '../../live/people/managed_users_state'
import { nameOf } from '../../models/user_info_model'
import { UserRelation } from '../../models/user_relation'
import { LinkPkService, type PkContributionEntry } from '../../net/pk/link_pk_service'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { LongList } from '../../ui/lists/long_list'
import { PagedList } from '../../ui/lists/paged_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { FollowToggleButton } from '../../ui/people/follow_toggle_button'
import { UserLevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import type { LinkPkState, PkSide } from '../link_pk_state'
import styles from './pk_contribution_list.module.css'

/** So many characters of a name are shown. */
const NICK = 8
/** What somebody else can be to the user; null counts as nothing yet. */
const { none, beFollowed, following, mutual } = UserRelation
/**
 * Includes those already followed: the list tells relations that are known from those that are
 * not, rather than who may still be followed.
 */
const RELATIONS: readonly (string | null)[] = [null, none, beFollowed, following, mutual]

interface PkContributionListProps {
  pk: LinkPkState
  /** For whom they have given. */
  side: PkSide
}

export class PkContributionListState extends PageState {
  /**
   * Keys must differ between rows. A user with id 7 gets 7, while an entry of rank 3 without a
   * user gets -3, which cannot meet a positive id.
   */
  readonly list = new PagedList(this, {
    // Reads #home and #pkId at the time of loading. They are declared below and set in the
    // constructor, so reading them while this field is being initialised would fail.
    ask: () => LinkPkService.pkRankList(this.context, this.#home.hostUid, this.#home.liveId, this.#pkId),
    read: ({ list }) => ({ rows: list }),
    // Not everybody is known by name.
    keyOf: ({ user, rank }: PkContributionEntry) => user?.id || -rank,
  })
  readonly #room: LiveRoom
  /** As it was when the list opened: the next PK may be with somebody else. */
  readonly #home: ManagedRoom
  readonly #pkId: string

  /**
   * Takes what it needs out of the props at once and does not keep them, as pk goes on changing
   * while the sheet is open.
   */
  constructor(parent: PageState | PageContext, { pk, side }: PkContributionListProps) {
    super(parent)
    this.#room = pk.room
    this.#home = pk.roomOf(side)
    this.#pkId = pk.pkId
  }

  protected override start(): void {
    void this.list.load()
  }

  /**
   * Passes on the room kept from the opening, so the person is still shown with the side they gave
   * for after another PK has begun.
   */
  showPerson({ user }: PkContributionEntry): void {
    this.#room.showPerson(user, { home: this.#home })
  }

  /** Not for oneself, nor for whomever the service says nothing usable of. */
  offersFollow({ user, relation }: PkContributionEntry): boolean {
    // Stops at a missing user and at an id of 0 as well as at the user's own.
    if (!user?.id || user.id === this.#room.ownUid) return false
    // null passes, as it is in the list; undefined or an unknown word does not, because includes
    // makes no conversions.
    return RELATIONS.includes(relation)
  }

  /**
   * Only ever follows, which is why the button is given followsOnly and its onToggle ignores the
   * argument.
   */
  follow({ user }: PkContributionEntry): Promise<boolean> {
    // The 0 is there for the type: the button leading here is drawn only where offersFollow has
    // found an id.
    return setFollow(true, user?.id ?? 0, this.context, { toastType: 1 })
  }
}

/** Who has given for one side of the PK. */
export const PkContributionList = observer(function PkContributionList(props: PkContributionListProps) {
  const state = usePageState(parent => new PkContributionListState(parent, props))
  // Entries may lack fields: without gold_num a row reads 0. The name is cut to NICK characters
  // for display only, while the labels get the whole of it.
  const { list } = state
  return (
    <Sheet dark height={386} title="本场PK贡献" className={styles.sheet}>
      <PagedListView list={list} emptyText="暂无贡献">
        <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={68}>
          {entry => (
            <div className={styles.row}>
              <span className={styles.place}>{entry.rank}</span>
              <Avatar
                url={entry.user?.portrait}
                size={40}
                label={nameOf(entry.user)}
                onTap={() => state.showPerson(entry)}
              />
              <span className={styles.texts}>
                <span className={styles.name}>
                  <span className={styles.nick}>{truncateText(nameOf(entry.user), NICK)}</span>
                  <UserLevelBadge level={entry.user?.level} height={16} />
                </span>
                <span className={styles.value}>{entry.gold_num ?? 0} PK值</span>
              </span>
              {state.offersFollow(entry) && (
                <FollowToggleButton
                  uid={entry.user?.id ?? 0}
                  className={styles.follow}
                  tellsMutual
                  name={nameOf(entry.user)}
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
