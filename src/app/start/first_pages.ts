import { createElement } from 'react'
import { lazyView } from '../../platform/pages/lazy_view'
import type { FirstPageName, Pages } from '../router/pages'

/** The pages with which the app may begin. All others are in `src/app/pages.ts`, whose code comes beside the first one. */
export const firstPages: Pick<Pages, FirstPageName> = {
  '/login': { page: lazyView(async () => (await import('../../login/login_base_page')).LoginBasePage) },
  '/main': { page: lazyView(async () => (await import('../home/home_tab_scope')).HomeTabScope) },
  '/young': {
    page: lazyView(async () => {
      const { YouthModeIntroPage } = await import('../../login/youth_mode_intro_page')
      return () => createElement(YouthModeIntroPage, { youthModeOn: true })
    }),
  },
}
