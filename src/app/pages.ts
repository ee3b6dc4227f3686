import { createElement } from 'react'
import { lazyView } from '../platform/lazy_view'
import { bottomPopupRoute, slideRoute } from '../platform/route'
import type { RoomRootPageProps } from '../room/room_root_page'
import type { HomeTabKey } from './home/home_main_page_state'
import type { Pages } from './router/pages'

type NoValues = Record<never, never>

declare module './router/pages' {
  interface PageValues {
    '/login': NoValues
    '/main': { initialTab?: HomeTabKey }
    '/young': NoValues
    '/environment': NoValues
    '/roomPage': RoomRootPageProps
    search: NoValues
    userProfile: { uid: number; onResult?: (result: unknown) => void }
    bindAnchor: { anchorId: number }
  }
}

/** Every page that is opened by its name, with how it loads and how it comes up. */
export const pages: Pages = {
  '/login': { page: lazyView(async () => (await import('../login/login_base_page')).LoginBasePage) },
  '/main': { page: lazyView(async () => (await import('./home/home_tab_scope')).HomeTabScope) },
  '/young': {
    page: lazyView(async () => {
      const { YouthModeIntroPage } = await import('../login/youth_mode_intro_page')
      return () => createElement(YouthModeIntroPage, { youthModeOn: true })
    }),
  },
  '/environment': {
    page: lazyView(async () => (await import('../settings/environment_switch_page')).EnvironmentSwitchPage),
  },
  '/roomPage': {
    page: lazyView(async () => (await import('../room/room_root_page')).RoomRootPage),
    route: slideRoute,
  },
  search: {
    page: lazyView(async () => (await import('../hall/search/search_result_page')).SearchResultPage),
    route: bottomPopupRoute,
  },
}
