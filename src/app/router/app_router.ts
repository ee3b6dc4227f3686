import { createElement, type ReactNode } from 'react'
import { AppEventBus } from '../../base/app_event_bus'
import { RoomSwitchEvent } from '../../base/events'
import { logInfo } from '../../base/log'
import { StreamPlugin } from '../../channels/stream_plugin'
import { roomInfoForRoomId } from '../../models/room_info'
import type { UserInfoModel } from '../../models/user_info_model'
import type { PageContext } from '../../platform/page_state'
import { bottomPopupRoute, pageRoute, type Route, slideRoute } from '../../platform/route'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { CurrentRoom } from '../session/current_room'
import { discoveryRoute, namedRoute, pages, type RoomRootPageProps } from './route_table'

const ROOM_PAGE = '/roomPage'

/** How long a tapped room waits for its page, which gives its stream a start. */
const ROOM_PAGE_DELAY = 200

export interface OpenLiveRoomOptions {
  hostUid?: number
  /** False where an ended live gives way to its host's profile. */
  openEndedRoom?: boolean
  host?: UserInfoModel | null
  /** The user has agreed to leave the room that is open. */
  onSwitched?: () => void
}

type OpenRoomsOptions = Pick<RoomRootPageProps, 'room' | 'source'> & Partial<RoomRootPageProps>

/** The ways between pages that any feature may go. */
export class AppRouter {
  static #roomPageTimer: ReturnType<typeof setTimeout> | undefined

  /** Opens a named page over the others. */
  static openNamed(context: PageContext, name: string): Route {
    return context.navigator.push(namedRoute(name))
  }

  /** Opens a named page and removes all others. */
  static resetTo(context: PageContext, name: string): Route {
    return context.navigator.resetTo(namedRoute(name))
  }

  static resetToMain(context: PageContext): void {
    AppRouter.resetTo(context, '/main')
  }

  static resetToDiscovery(context: PageContext): void {
    context.navigator.resetTo(discoveryRoute())
  }

  /** Closes what stands above the home page. */
  static popToMain(context: PageContext): void {
    context.navigator.popUntil(route => route.name === '/main' || route.name === '/')
  }

  /** Opens the search page. */
  static openPage(context: PageContext): void {
    const Page = existingPage('search')
    if (!Page) return
    context.navigator.push(bottomPopupRoute({ build: () => createElement(Page) }))
  }

  static openBindAnchorPage(context: PageContext, anchorId: number): void {
    const Page = existingPage('bindAnchor')
    if (!Page) return
    const build = () => createElement(Page, { anchorId })
    context.navigator.push(bottomPopupRoute({ build, barrierColor: 'rgba(0, 0, 0, 0.5)', duration: 400 }))
  }

  static openUserProfile(
    context: PageContext,
    uid: number,
    { replace = false, onResult }: { replace?: boolean; onResult?: (result: unknown) => void } = {},
  ): void {
    const Page = existingPage('userProfile')
    if (!Page) return
    const route = pageRoute({ build: () => createElement(Page, { uid, onResult }) })
    if (replace) context.navigator.replace(route)
    else context.navigator.push(route)
  }

  /**
   * Opens a live room by its id. Nothing happens while the user is live or in that room already; a user who watches
   * another room is asked first.
   */
  static openLiveRoom(
    context: PageContext,
    roomId: string | null | undefined,
    source: string,
    { hostUid = 0, openEndedRoom = true, host = null, onSwitched }: OpenLiveRoomOptions = {},
  ): void {
    const { watchedRoom, broadcastRoom } = CurrentRoom.instance
    if (!roomId || broadcastRoom || watchedRoom?.room_id === roomId) return
    if (watchedRoom) {
      const onConfirm = () => {
        AppEventBus.fire(new RoomSwitchEvent(roomId, hostUid))
        onSwitched?.()
      }
      showConfirmDialog(context, '是否切换直播间', { onConfirm })
      return
    }
    const room = {
      ...roomInfoForRoomId(roomId, host),
      hostUid,
      fromLink: true,
      stayWhenOffline: openEndedRoom,
    }
    AppRouter.openRooms(context, { room, source })
  }

  /** Opens live rooms that a page shows, at the tapped one; the others are a swipe away. */
  static openRooms(context: PageContext, { rooms = null, room, source, pageFlag = true }: OpenRoomsOptions) {
    const Page = existingPage('roomRoot')
    if (!Page) return
    const build = () => createElement(Page, { rooms, room, source, pageFlag })
    const code = Page.preload().catch(() => {})
    AppRouter.openRoomPage(context, build, { stream: room.stream_addr, code })
  }

  /** Opens the room pages a moment later, in which the host meets the stream. Of several taps the last one counts. */
  static openRoomPage(
    context: PageContext,
    build: () => ReactNode,
    { stream = '', code }: { stream?: string; code?: Promise<unknown> } = {},
  ): void {
    const { navigator } = context
    // Only a head start: without it the room asks again.
    if (stream) StreamPlugin.preCreatePuller(stream).catch(() => {})
    clearTimeout(AppRouter.#roomPageTimer)
    const timer = setTimeout(async () => {
      // An empty page would slide in before its code.
      await code
      if (AppRouter.#roomPageTimer === timer) navigator.push(slideRoute({ name: ROOM_PAGE, build }))
    }, ROOM_PAGE_DELAY)
    AppRouter.#roomPageTimer = timer
  }
}

function existingPage<Name extends keyof typeof pages>(name: Name): (typeof pages)[Name] {
  if (!pages[name]) logInfo(`lorvan == AppRouter: no page "${name}" yet`)
  return pages[name]
}
