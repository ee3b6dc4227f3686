import { type ComponentType, createElement, lazy } from 'react'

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
  const preload = () => {
    code ??= load().then(
      page => ({ default: page }),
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
  return Object.assign((props: Props) => createElement(Page as ComponentType<Props>, props), { preload })
}
