import { Lifetime } from './lifetime'
import type { Navigator } from './navigator'
import type { Route } from './route'

/** A page's place in the app. Whatever may open a page or a dialog takes it. */
export class PageContext {
  constructor(
    readonly navigator: Navigator,
    readonly route: Route,
  ) {}

  /** False once the page has been closed. A push still goes through then; dialogs must not open. */
  get mounted(): boolean {
    return this.route.alive
  }
}

/** The state and the rules of a page or of a part of it; its view begins and ends it. */
export abstract class PageState extends Lifetime {
  readonly context: PageContext

  constructor(parent: PageState | PageContext) {
    super(parent instanceof PageState ? parent : null)
    this.context = parent instanceof PageState ? parent.context : parent
  }
}
