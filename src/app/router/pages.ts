import { observableRef } from 'mobx'
import { createElement, type ReactNode } from 'react'
import { type LazyView, lazyView } from '../../platform/pages/lazy_view'
import { pageRoute, type Route } from '../../platform/pages/route'
import { shared } from '../../platform/shared'

const RouteNotFoundPage = lazyView(async () => (await import('./route_not_found_page')).RouteNotFoundPage)

/** The names of the pages, and the values that each is opened with. The table in `src/app/pages.ts` declares them. */
// biome-ignore lint/suspicious/noEmptyInterface: see above
export interface PageValues {}

export type PageName = keyof PageValues

interface PageEntry<Values extends object> {
  page: LazyView<Values>
  /** How the page comes and goes, when not as an ordinary one. */
  route?: (options: { name: string; build: () => ReactNode }, values: Values) => Route
}

export type Pages = { readonly [Name in PageName]: PageEntry<PageValues[Name]> }

/** Those with which the app may begin. The code of all others comes a moment later. */
export type FirstPageName = PageName & ('/login' | '/main' | '/young')

/** The pages of the app. The start fills it, as the pages lie above whoever opens them. */
export class PageTable {
  @observableRef accessor pages: Partial<Pages> = {}
}

/** Values that may all be left out need not be given at all. */
export type ValuesOf<Name extends PageName> =
  Record<string, never> extends PageValues[Name] ? [values?: PageValues[Name]] : [values: PageValues[Name]]

export function hasPage(name: PageName): boolean {
  return name in shared(PageTable).pages
}

/** A new route to a page, to be pushed. A name that no page has gives one that says so. */
export function newPage<Name extends PageName>(name: Name, ...[values]: ValuesOf<Name>): Route {
  const entry = shared(PageTable).pages[name] as PageEntry<object> | undefined
  if (!entry) return pageRoute({ name, build: () => createElement(RouteNotFoundPage) })
  const given = values ?? {}
  return (entry.route ?? pageRoute)({ name, build: () => createElement(entry.page, given) }, given)
}

/** Loads the code of a page ahead of its opening, which tells when it does not come. */
export async function preloadPage(name: PageName): Promise<void> {
  await shared(PageTable)
    .pages[name]?.page.preload()
    .catch(() => {})
}
