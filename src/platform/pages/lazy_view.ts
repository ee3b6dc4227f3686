import { type ComponentType, createElement, lazy, useState } from 'react'

/** How long a failed load stays; a view that is shown after that tries again. */
const FAILURE_STAYS = 500

export type LazyView<Props extends object = object> = ComponentType<Props> & {
  /** Loads the view's code before it is first shown. */
  preload(): Promise<unknown>
}

/** A view whose code comes when it is first shown: a page, a panel, a player of effects. */
export function lazyView<Props extends object = object>(
  load: () => Promise<ComponentType<Props>>,
): LazyView<Props> {
  let code: Promise<{ default: ComponentType<Props> }> | null = null
  let loaded: ComponentType<Props> | null = null
  const preload = () => {
    code ??= load().then(
      view => {
        loaded = view
        return { default: view }
      },
      error => {
        // React keeps a failure with the component, so that a new try needs a new one.
        setTimeout(() => {
          code = null
          View = lazy(preload)
        }, FAILURE_STAYS)
        throw error
      },
    )
    return code
  }
  let View = lazy(preload)
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each view, when the app starts
  const LoadedView = (props: Props) => {
    // Code that is here is shown at once: React's lazy views leave a frame empty.
    const [ready] = useState(() => loaded)
    return createElement(ready ?? (View as ComponentType<Props>), props)
  }
  return Object.assign(LoadedView, { preload })
}
