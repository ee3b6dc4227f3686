import { observable } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { setFollow } from '../../app/session/follow'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { present } from '../../models/record'
import { roomInfoForRoomId } from '../../models/room_info'
import type { UserInfoModel } from '../../models/user_info_model'
import { SearchNetManager } from '../../net/hall/search_net_manager'
import type { SearchResponse, SearchResultItem } from '../../net/hall/search_response'
import { PageState } from '../../platform/pages/page_state'
import { takeKeyboard } from '../../ui/controls/focus_in_place'
import { nextOffset, PagedList } from '../../ui/lists/paged_list'
import { SearchHistory } from './search_history'

/** From the last key until the search: two letters make one request. */
const TYPING = 600
const SUBMITTED = 300

export type FoundUser = Pick<SearchResultItem, 'live_id' | 'relation'> & { info: UserInfoModel }

const isUser = (item: SearchResultItem): item is SearchResultItem & FoundUser => item.info !== null

export class SearchResultPageState extends PageState {
  readonly list = new PagedList<FoundUser, SearchResponse>(this, {
    ask: (offset = 0) => SearchNetManager.searchUser(this.keyword, offset, this.context),
    read: page => ({ rows: present(page.data).filter(isUser), next: nextOffset(page) }),
    keyOf: ({ info }) => info.id,
  })
  /** What the field holds. */
  @observable accessor text = ''
  /** What the results belong to; the history shows without it. */
  @observable accessor keyword = ''
  field: HTMLInputElement | null = null
  /** The list begins anew and is about to go to its top by itself, while somebody types. */
  #isJumping = false
  #stopTimer = () => {}

  protected override start(): void {
    takeKeyboard(this.field)
    this.own(
      this.list.scroll.listen(() => {
        if (!this.#isJumping) this.hideKeyboard()
        this.#isJumping = false
      }),
    )
  }

  /** Searches when the typing rests. What an input method still composes is no keyword yet. */
  type(text: string, { isComposing = false } = {}): void {
    this.text = isComposing ? text : text.trimStart()
    this.#stopTimer()
    if (isComposing) return
    this.#searchIn(this.text ? TYPING : SUBMITTED, () => this.text.trim() !== this.keyword)
  }

  readonly clear = (): void => {
    this.type('')
    this.field?.focus()
  }

  readonly submit = (): void => {
    this.hideKeyboard()
    this.#searchIn(SUBMITTED)
  }

  readonly hideKeyboard = (): void => this.field?.blur()

  readonly close = (): void => AppRouter.popToMain(this.context)

  #searchIn(delay: number, isDue = () => true): void {
    this.#stopTimer()
    this.#stopTimer = this.after(delay, () => {
      if (!isDue()) return
      this.keyword = this.text.trim()
      if (!this.keyword) return
      this.#isJumping = this.list.scroll.offset > 0
      this.list.restart()
    })
  }

  /** Opens the live room of a user who has one, else the profile. */
  readonly openResult = ({ live_id, info }: FoundUser): void => {
    this.hideKeyboard()
    void SearchHistory.add({ uid: info.id, nick: info.nick })
    if (live_id) {
      const room = roomInfoForRoomId(live_id, info)
      AppRouter.openRooms(this.context, { room, source: 'search_result' })
    } else AppRouter.openUserProfile(this.context, info.id, { known: info })
    AnalyticsTracker.trackClick({ eid: 'search_result_click', link: live_id ? 'live' : 'user' })
  }

  readonly follow = (follow: boolean, { info }: FoundUser): Promise<boolean> => {
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: info.id,
      action: follow ? 1 : 2,
      obj_type: 'search_result',
    })
    return setFollow(follow, info.id, this.context)
  }
}
