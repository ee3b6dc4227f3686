import { createElement, type ReactNode } from 'react'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { UserInfoModel } from '../../models/user_info_model'
import { type LazyView, lazyView } from '../../platform/pages/lazy_view'
import { dialogRoute } from '../../platform/pages/route'
import { loadForSheet, showSheet } from '../../ui/dialogs/sheet'
import { LayerState, layer } from '../layer'
import type { ManagedRoom } from './managed_users_state'

const UserCard = lazyView(async () => (await import('./user_card')).UserCard)
const OnlineUserSheet = lazyView(async () => (await import('./online_user_sheet')).OnlineUserSheet)
const RoomAdminPage = lazyView(async () => (await import('./room_admin_page')).RoomAdminPage)

/** A moment after the room has begun, so that the first tap finds the code there. */
const PRELOAD = 3000

/** Somebody, with whatever is known of them where they are seen. */
export type SeenPerson = Pick<UserInfoModel, 'id'> & Partial<UserInfoModel>

/** Looks up people. Their cards and lists go when the room is left. */
export class PeopleState extends LayerState {
  protected override start(): void {
    this.after(PRELOAD, () => {
      for (const view of [UserCard, OnlineUserSheet]) view.preload().catch(() => {})
    })
  }

  /** Called by `LiveRoom.showPerson`. */
  showCard(person: SeenPerson, home: ManagedRoom): void {
    void this.#open(UserCard, () => createElement(UserCard, { room: this.room, person, home }))
  }

  /** Those who are here now. */
  showOnlineUsers(): void {
    const { liveId, hostUid, isOwn } = this.room
    // The platform counts viewers who look, not the broadcaster.
    if (!isOwn) AnalyticsTracker.trackAction({ eid: 'live_online_user', live_id: liveId, live_uid: hostUid })
    void this.#open(OnlineUserSheet, () => createElement(OnlineUserSheet, { room: this.room }))
  }

  /** The administrators, for the broadcaster's own tools. */
  showManagers(): void {
    const build = () => createElement(RoomAdminPage, { home: this.room })
    void this.#open(RoomAdminPage, build, { isDialog: true })
  }

  readonly #open = this.latest(
    async (wait, view: Pick<LazyView, 'preload'>, build: () => ReactNode, { isDialog = false } = {}) => {
      if (!(await wait(loadForSheet(view, this.context)))) return
      const { context } = this
      this.closeAtEnd(isDialog ? context.openOver(dialogRoute({ build })) : showSheet(context, build))
    },
  )
}

export const peopleLayer = layer(PeopleState)
