import { type PageName, PageTable } from '../app/router/pages'
import { lazyView } from '../platform/pages/lazy_view'
import { Navigator } from '../platform/pages/navigator'
import { PageContext, type PageState } from '../platform/pages/page_state'
import { pageRoute } from '../platform/pages/route'
import { shared } from '../platform/shared'

/** The place of a page that is alone in an app. */
export function fakePage(name = '/'): PageContext {
  const navigator = new Navigator()
  return new PageContext(navigator, navigator.push(pageRoute({ name, build: () => null })))
}

/** The text of the toast that is shown. */
export function shownToast({ navigator }: PageContext): string | undefined {
  return (navigator.overlays.at(-1)?.node as { props: { message: string } } | undefined)?.props.message
}

interface ShownActions {
  actions?: { label: string; onTap: () => void }[]
  options?: { message?: string }
}

/** The choices of the action sheet on top, and what it says above them. */
export function shownActions({ navigator: { top } }: PageContext) {
  const sheet = top?.options.build(top) as { props: ShownActions } | null
  const { actions = [], options } = sheet?.props ?? {}
  return {
    labels: actions.map(({ label }) => label),
    message: options?.message,
    choose(label: string): void {
      const action = actions.find(one => one.label === label)
      if (!action) throw new Error(`No choice "${label}"`)
      top?.close()
      action.onTap()
    },
  }
}

/** Starts a page's state as its view does. End it with `state.end()`. */
export function startState<S extends PageState>(state: S): S {
  state.begin()
  return state
}

/** Lets these pages exist, without anything on them. */
export function fakePages(...names: PageName[]): void {
  const page = lazyView<never>(async () => () => null)
  shared(PageTable).pages = Object.fromEntries(names.map(name => [name, { page }]))
}
