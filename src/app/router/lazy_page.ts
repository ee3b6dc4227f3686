import { type ComponentType, createElement, lazy, useState } from 'react'

/** How long a failed load stands; a look at the page after that tries again. */
const FAILURE_STANDS = 500

export type LazyPage<Props extends object = object> = ComponentType<Props> & {
  /** Loads the page's code ahead of its first opening. */
  preload(): Promise<unknown>
}

/** A page whose code comes when it is first opened. */
export function lazyPage<Props extends object = object>(
  load: () => Promise<ComponentType<Props>>,
): LazyPage<Props> {
  let code: Promise<{ default: ComponentType<Props> }> | null = null
  let loaded: ComponentType<Props> | null = null
  const preload = () => {
    code ??= load().then(
      page => {
        loaded = page
        return { default: page }
      },
      error => {
        // React keeps a failure with the component, so that a new try needs a new one.
        setTimeout(() => {
          code = null
          Page = lazy(preload)
        }, FAILURE_STANDS)
        throw error
      },
    )
    return code
  }
  let Page = lazy(preload)
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each page, when the app starts
  const LoadedPage = (props: Props) => {
    // Code that is here is shown at once: React's lazy pages leave a frame empty.
    const [ready] = useState(() => loaded)
    return createElement(ready ?? (Page as ComponentType<Props>), props)
  }
  return Object.assign(LoadedPage, { preload })
}
