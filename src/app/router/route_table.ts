import { createElement } from 'react'
import type { RoomInfo } from '../../models/room_info'
import { pageRoute, type Route } from '../../platform/route'
import { type LazyPage, lazyPage } from './lazy_page'
import { RouteNotFoundPage } from './route_not_found_page'

const HomeTabScope = lazyPage(async () => (await import('../home/home_tab_scope')).HomeTabScope)

/** The pages that are opened by name, each anew whenever it is opened. */
const routeTable: Record<string, LazyPage> = {
  '/login': lazyPage(async () => (await import('../../login/login_base_page')).LoginBasePage),
  '/main': HomeTabScope,
  '/environment': lazyPage(
    async () => (await import('../start/environment_switch_page')).EnvironmentSwitchPage,
  ),
  '/young': lazyPage(async () => {
    const { YouthModeIntroPage } = await import('../../login/youth_mode_intro_page')
    return () => createElement(YouthModeIntroPage, { youthModeOn: true })
  }),
}

/** A new route to a named page; an unknown name gives a page that says so. */
export function namedRoute(name: string): Route {
  return pageRoute({ name, build: () => createElement(routeTable[name] ?? RouteNotFoundPage) })
}

/** Loads the code of a named page ahead of its opening. */
export async function preloadNamedPage(name: string): Promise<void> {
  await routeTable[name]?.preload()
}

/** The home page with the discovery tab in front. */
export function discoveryRoute(): Route {
  return pageRoute({ name: '/main', build: () => createElement(HomeTabScope, { initialTab: 'discovery' }) })
}

export interface UserProfilePageProps {
  uid: number
  onResult?: (result: unknown) => void
}

export interface RoomRootPageProps {
  /** The rooms to page through; none for a single room. */
  rooms: RoomInfo[] | null
  /** The one to begin with. */
  room: RoomInfo
  /** Where the user came from, for the statistics. */
  source: string
  /** Handed on to each room's page. */
  pageFlag: boolean
}

export interface BindAnchorPageProps {
  anchorId: number
}

/**
 * The pages that are opened with values. One that is null does not exist yet: what leads to it is hidden, and a link
 * to it only logs.
 */
export const pages: {
  userProfile: LazyPage<UserProfilePageProps> | null
  roomRoot: LazyPage<RoomRootPageProps> | null
  search: LazyPage | null
  bindAnchor: LazyPage<BindAnchorPageProps> | null
} = {
  userProfile: null,
  roomRoot: lazyPage(async () => (await import('../../room/room_root_page')).RoomRootPage),
  search: lazyPage(async () => (await import('../../hall/search/search_result_page')).SearchResultPage),
  bindAnchor: null,
}
