import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { setFollow } from '../../app/session/follow'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent, SelectItemChatEvent } from '../../base/events'
import { newRecord, present } from '../../models/record'
import { isDeletedAccount, UserInfoModel } from '../../models/user_info_model'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import { Relations } from '../../net/people/relations'
import { ReportType, UserNetManager } from '../../net/people/user_net_manager'
import { askUntilHeard, textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { logInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { showReportSheet } from '../../ui/people/report_sheet'
import type { LiveRoom } from '../live_room'
import { ManageMenu } from './manage_menu'
import type { ManagedRoom } from './managed_users_state'
import type { SeenPerson } from './people_layer'

const REASONS = ['侮辱谩骂', '色情低俗', '政治谣言', '其他']

/** Somebody in a live room, and what the viewer can do with them. */
export class UserCardState extends PageState {
  /** What was known where they were seen, until the service has told the rest. */
  @observableRef accessor user: UserInfoModel
  @observable accessor isLoaded = false
  /** The latest load brought nothing. The card stays: reports and measures need only the id. */
  @observable accessor hasFailed = false
  @observable accessor canManage = false

  constructor(
    parent: PageState | PageContext,
    readonly room: LiveRoom,
    person: SeenPerson,
    /** The room in which they are: of two that are linked it may be the other one. */
    readonly home: ManagedRoom = room,
  ) {
    super(parent)
    this.user = newRecord(UserInfoModel, person)
  }

  get uid(): number {
    return this.user.id
  }

  get isSelf(): boolean {
    return this.uid === this.room.ownUid
  }

  /** A broadcaster does not leave their own room for a page. */
  get canOpenProfile(): boolean {
    return !this.room.isOwn
  }

  /** Null until it is known. */
  get followed(): boolean | null {
    return usersOwn(Relations).follows(this.uid)
  }

  /** Also while the service has not answered yet. */
  get isFollowed(): boolean {
    return this.followed === true || this.follow.busy
  }

  protected override start(): void {
    this.on(AppEventBus, FollowChangeEvent, change => this.#countFollow(change))
    this.load()
    this.own(onNetworkBack(this.load))
  }

  readonly load = (): void => {
    void this.#loadUser()
    if (this.isSelf) return
    void this.#loadRelation()
    void this.#loadManageButton()
  }

  readonly #loadUser = this.latest(async wait => {
    this.hasFailed = false
    const reply = await wait(UserNetManager.loadUserInfo(this.uid, this.context))
    if (reply.accepted && !isDeletedAccount(reply.record)) {
      this.user = reply.record
      this.isLoaded = true
      return
    }
    logInfo('get userInfo 失败')
    if (this.isLoaded) return
    showToast(reply.accepted ? '当前用户已注销' : textWithCode(reply), this.context)
    if (reply.accepted) this.context.route.close()
    else this.hasFailed = true
  })

  readonly #loadRelation = this.latest(async wait => {
    await askUntilHeard(wait, () => UserNetManager.loadRelation(this.uid, this.context))
  })

  readonly #loadManageButton = this.latest(async wait => {
    const { ownUid } = this.room
    const { hostUid } = this.home
    const ask = () => RoomManageNetManager.fetchManageButtonDisplay(hostUid, ownUid, this.uid)
    const reply = await askUntilHeard(wait, ask)
    this.canManage ||= reply.accepted && reply.record
  })

  #countFollow({ uid, followed, isNew }: FollowChangeEvent): void {
    if (uid !== this.uid) return
    if (isNew && this.isLoaded && !this.#loadUser.busy)
      this.user = { ...this.user, num_followers: this.user.num_followers + (followed ? 1 : -1) }
    // Whether the answer under way, or the number that is shown, has this follow in it, nobody can tell.
    else void this.#loadUser()
  }

  readonly follow = this.once(async wait => {
    if (this.followed) return
    const { liveId, hostUid } = this.home
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: this.uid,
      action: 1,
      obj_type: 'live',
      obj_id: liveId || 0,
      role: this.uid === hostUid ? 'liver' : 'user',
      pos: 2,
    })
    if (await wait(setFollow(true, this.uid, this.context))) showToast('关注成功', this.context)
  })

  /** Addresses the chat's input to them, with nothing left in front of it. */
  mention(): void {
    const { nick, id } = this.user
    if (!nick) return
    const { navigator, route } = this.room.context
    navigator.popUntil(other => other === route)
    AppEventBus.fire(new SelectItemChatEvent(nick, id))
  }

  openProfile(): void {
    this.context.route.close()
    AppRouter.openUserProfile(this.context, this.uid, { source: 'liveroom_view', known: this.user })
  }

  openChat(): void {
    AnalyticsTracker.trackClick({ eid: 'msg_enter', obj_uid: this.uid, enter: 'live_user_card' })
    this.context.route.close()
    AppRouter.openPage(this.context, 'privateChat', { peer: this.user, fromLiveRoom: true })
  }

  report(): void {
    const { liveId } = this.home
    const report = { uid: this.room.ownUid, reportUid: this.uid, type: ReportType.room, liveId }
    showReportSheet(this.context, { reasons: REASONS, report })
  }

  /** What the viewer may do is asked anew each time. */
  readonly manage = this.once(async wait => {
    const { liveId, hostUid } = this.home
    const isStillHere = this.context.markPlace()
    const reply = await wait(RoomManageNetManager.fetchManageActionList(liveId, hostUid, this.uid))
    if (!reply.accepted) return showToast(reply.answered ? reply.text : '网络请求出错了', this.context)
    if (!(await wait(isStillHere()))) return
    const options = present(reply.record.data)
    if (options.length > 0) new ManageMenu(this.context, this.user, this.home).show(options)
    else showToast(reply.record.error_msg || '暂无可用的操作', this.context)
  })
}
