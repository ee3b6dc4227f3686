import { observable } from 'mobx'
import type { PageContext } from '../../platform/page_state'

/** The key of the home page's tab now shown; empty until the user changes tabs for the first time. */
export class CurrentTabHolder {
  @observable accessor currentTab = ''
}

const home = observable.box<{ context: PageContext; tab: CurrentTabHolder } | null>(null, { deep: false })

/** The home page that stands, for what happens outside any page: pushes, links, calls of the host. */
export class AppContextHolder {
  /** Observable. None before the first home page and after the last one has gone. */
  static get homeContext(): PageContext | null {
    const context = home.get()?.context
    return context?.mounted ? context : null
  }

  static get currentTab(): string {
    return AppContextHolder.homeContext ? (home.get()?.tab.currentTab ?? '') : ''
  }

  /** For the home page, when it stands. */
  static hold(context: PageContext, tab: CurrentTabHolder): void {
    home.set({ context, tab })
  }
}
