import { createContext, type ReactNode, useContext, useLayoutEffect, useState } from 'react'
import { type PageContext, PageState } from './page_state'

const Parent = createContext<PageState | PageContext | null>(null)

function useParent(): PageState | PageContext {
  const parent = useContext(Parent)
  if (!parent) throw new Error('Only inside a page')
  return parent
}

/** The place in the app of the page that a view belongs to. */
export function usePageContext(): PageContext {
  const parent = useParent()
  return parent instanceof PageState ? parent.context : parent
}

/** Makes a page's state once, starts it when the page is mounted and releases it when the page goes. */
export function usePageState<S extends PageState>(create: (parent: PageState | PageContext) => S): S {
  const parent = useParent()
  const [state] = useState(() => create(parent))
  useLayoutEffect(() => {
    state.begin()
    return () => state.end()
  }, [state])
  return state
}

/** Makes a state, or a page's place, the parent of all states made below. */
export function PageScope({ of, children }: { of: PageState | PageContext; children: ReactNode }) {
  return <Parent value={of}>{children}</Parent>
}
