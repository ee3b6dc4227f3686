import { when } from 'mobx'
import { Lifetime } from '../lifetime'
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

  /** Opens a sheet or a dialog of this page, which closes with it. Null when the page has gone. */
  openOver<T>(popup: Route<T>): Route<T> | null {
    if (!this.mounted) return null
    popup.owner = this.route
    return this.navigator.push(popup)
  }

  /**
   * For what an answer opens by itself. Called when the user asks, it gives the question that is due when the answer has
   * come: are they still there? It waits while they read something that came up by itself.
   */
  markPlace(): () => Promise<boolean> {
    const { navigator, mounted } = this
    const { place } = navigator
    const part = place?.part
    const isThere = () => navigator.place === place && place?.part === part && this.mounted === mounted
    return async () => {
      await when(() => !isThere() || navigator.top === place)
      return isThere()
    }
  }

  /** Observable: the user looks at this page, with nothing over it. */
  get isInFront(): boolean {
    return this.navigator.top === this.route
  }

  /** For what nobody has asked for: waits until the user looks at this page. False when it has gone before that. */
  async whenInFront(): Promise<boolean> {
    await when(() => this.isInFront || !this.mounted)
    return this.mounted
  }

  /** Observable: another whole page hides this one. */
  get isCovered(): boolean {
    const { stack } = this.navigator
    return stack.slice(stack.indexOf(this.route) + 1).some(({ options }) => options.opaque)
  }
}

/** The state and the rules of a page or of a part of it; its view begins and ends it. */
export abstract class PageState extends Lifetime {
  readonly context: PageContext

  constructor(parent: PageState | PageContext) {
    super(parent instanceof PageState ? parent : null)
    this.context = parent instanceof PageState ? parent.context : parent
  }

  /** While it holds, something that the user is making would be lost with the page: no link takes it away. */
  protected stayWhile(holds: () => boolean): void {
    const { reasonsToStay } = this.context.route
    reasonsToStay.add(holds)
    this.own(() => void reasonsToStay.delete(holds))
  }

  /** Closes a sheet or a dialog when this state ends, should it still be open. */
  protected closeAtEnd(popup: Route | null): void {
    if (!popup) return
    const letGo = this.own(() => popup.close())
    void popup.closed.then(letGo)
  }
}
