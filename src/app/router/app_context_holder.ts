import { observable, observableRef } from 'mobx'
import type { PageContext } from '../../platform/pages/page_state'

/** The key of the home page's tab now shown; empty until the user changes tabs for the first time. */
export class CurrentTabHolder {
  @observable accessor currentTab = ''
}

/** The home page that is open, for what happens outside any page: pushes, links, calls of the host. */
export class AppContextHolder {
  @observableRef accessor #home: { context: PageContext; tab: CurrentTabHolder } | null = null

  /** Observable. None before the first home page and after the last one has gone. */
  get homeContext(): PageContext | null {
    const context = this.#home?.context
    return context?.mounted ? context : null
  }

  get currentTab(): string {
    return this.homeContext ? (this.#home?.tab.currentTab ?? '') : ''
  }

  /** For the home page, when it begins. */
  hold(context: PageContext, tab: CurrentTabHolder): void {
    this.#home = { context, tab }
  }
}
