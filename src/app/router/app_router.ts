import { AppEventBus } from '../../base/app_event_bus'
import { RoomSwitchEvent } from '../../base/events'
import { StreamPlugin } from '../../channels/stream_plugin'
import { roomInfoForRoomId } from '../../models/room_info'
import type { UserInfoModel } from '../../models/user_info_model'
import { REQUEST_FAILED } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import type { Route } from '../../platform/pages/route'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { showToast } from '../../ui/dialogs/toast'
import { CurrentRoom } from '../session/current_room'
import { UserManager } from '../session/user_manager'
import { hasPage, newPage, type PageName, type PageValues, preloadPage, type ValuesOf } from './pages'

/** For broadcasters who tap what leads to another live. */
export const STAYS_LIVE = '当前在直播中，无法跳转哦~'

/** How long a tapped room waits for its page, which gives its stream a start. */
const ROOM_PAGE_DELAY = 200

interface OpenLiveRoomOptions {
  hostUid?: number
  /** False where an ended live gives way to its host's profile. */
  openEndedRoom?: boolean
  /** False where leaving the room leads back to the page that opened it. */
  leadsHome?: boolean
  host?: UserInfoModel | null
}

type OpenRoomsOptions = Pick<PageValues['/roomPage'], 'room' | 'source'> & Partial<PageValues['/roomPage']>

/** The tap on a room that still waits for its page. It ends with the session: no room comes up over the login page. */
class AwaitedRoom extends UsersOwn {
  #question: Route | null = null

  /** Of several links that came in a room only the latest is asked about. */
  ask(context: PageContext, onConfirm: () => void): void {
    this.#question?.close()
    this.#question = showConfirmDialog(context, '是否切换直播间', { onConfirm })
  }

  readonly open = this.latest(async (wait, context: PageContext, page: () => Route) => {
    const isStillHere = context.markPlace()
    const code = preloadPage('/roomPage')
    await wait(pause(ROOM_PAGE_DELAY))
    // An empty page would slide in before its code.
    await wait(code)
    if (await wait(isStillHere())) context.navigator.push(page())
  })
}

/** The ways between pages that any feature may go. */
export class AppRouter {
  /** Opens a page over the others. */
  static openPage<Name extends PageName>(context: PageContext, name: Name, ...values: ValuesOf<Name>): void {
    void AppRouter.visitPage(context, name, ...values)
  }

  /** As above; completes when the page has been closed. */
  static async visitPage<Name extends PageName>(
    context: PageContext,
    name: Name,
    ...values: ValuesOf<Name>
  ): Promise<void> {
    // After a start without network only the first pages are there.
    if (!hasPage(name)) return showToast(REQUEST_FAILED, context)
    const page = newPage(name, ...values)
    // A sheet goes with the page that it lies over, also when a sheet of that page has just made way for it.
    if (!page.options.opaque) page.owner = context.mounted ? context.route : context.route.owner
    await context.navigator.push(page).closed
  }

  /** Opens a page and removes all others. */
  static resetTo(context: PageContext, name: PageName & `/${string}`): Route {
    return context.navigator.resetTo(newPage(name))
  }

  /** Ends the session and leaves for the login page. */
  static logOut(context: PageContext): void {
    shared(UserManager).logout()
    if (context.navigator.top?.name !== '/login') AppRouter.resetTo(context, '/login')
  }

  static resetToMain(context: PageContext): void {
    AppRouter.resetTo(context, '/main')
  }

  static resetToDiscovery(context: PageContext): void {
    context.navigator.resetTo(newPage('/main', { initialTab: 'discovery' }))
  }

  /** Closes what lies above the home page. */
  static popToMain(context: PageContext): void {
    context.navigator.popUntil(route => route.name === '/main' || route.name === '/')
  }

  /** Opens a user's profile; with `replace` in the place of the page that asks. */
  static openUserProfile(
    context: PageContext,
    uid: number,
    { replace = false, ...values }: Omit<PageValues['userProfile'], 'uid'> & { replace?: boolean } = {},
  ): void {
    if (replace) context.navigator.replace(newPage('userProfile', { uid, ...values }))
    else AppRouter.openPage(context, 'userProfile', { uid, ...values })
  }

  /** Closes what lies above the live room that the user watches. */
  static popToRoom(context: PageContext): void {
    const isRoom = (route: Route) => route.name === '/roomPage'
    if (context.navigator.stack.some(isRoom)) context.navigator.popUntil(isRoom)
  }

  /**
   * Opens a live room by its id. Whoever is live stays there, and is told so. A user who watches that room returns to
   * it; one who watches another is asked first. Over a page that must stay it opens as over any other, and leads back to it.
   */
  static openLiveRoom(
    context: PageContext,
    roomId: string | null | undefined,
    source: string,
    { hostUid = 0, openEndedRoom = true, host = null, leadsHome = true }: OpenLiveRoomOptions = {},
  ): void {
    const { watchedRoom, broadcastRoom } = shared(CurrentRoom)
    const { mustStay } = context.navigator
    if (!roomId) return
    if (broadcastRoom) {
      showToast(STAYS_LIVE, context)
      return
    }
    if (watchedRoom?.room_id === roomId && !mustStay) {
      AppRouter.popToRoom(context)
      return
    }
    if (watchedRoom && !mustStay) {
      usersOwn(AwaitedRoom).ask(context, () => {
        AppEventBus.fire(new RoomSwitchEvent(roomId, hostUid))
        AppRouter.popToRoom(context)
      })
      return
    }
    const room = {
      ...roomInfoForRoomId(roomId, host),
      hostUid,
      fromLink: true,
      stayWhenOffline: openEndedRoom,
    }
    AppRouter.openRooms(context, { room, source, pageFlag: leadsHome })
  }

  /** Opens live rooms that a page shows, at the tapped one; the others are a swipe away. */
  static openRooms(context: PageContext, { rooms = null, room, source, pageFlag = true }: OpenRoomsOptions) {
    const leadsHome = pageFlag && !context.navigator.mustStay
    const page = () => newPage('/roomPage', { rooms, room, source, pageFlag: leadsHome })
    AppRouter.openRoomPage(context, page, { stream: room.stream_addr })
  }

  /** Opens the room pages a moment later, in which the host meets the stream. Of several taps the last one counts. */
  static openRoomPage(context: PageContext, page: () => Route, { stream = '' } = {}): void {
    // Only a head start: without it the room asks again.
    if (stream) StreamPlugin.preCreatePuller(stream)
    void usersOwn(AwaitedRoom).open(context, page)
  }
}
