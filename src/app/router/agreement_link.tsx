import type { ReactNode } from 'react'
import { usePageContext } from '../../platform/pages/page_views'
import { openWebPage } from './web_page'

interface AgreementLinkProps {
  url: string
  /** Whether the host adds its common parameters to the address. */
  needAtom?: boolean
  children: ReactNode
}

/** The name of an agreement, which opens it. It moves to the next line as a whole. */
export function AgreementLink({ url, needAtom = true, children }: AgreementLinkProps) {
  const context = usePageContext()
  return (
    <a
      href={url}
      style={{ whiteSpace: 'nowrap' }}
      onClick={event => {
        event.preventDefault()
        void openWebPage(context, url, { needAtom })
      }}
    >
      {children}
    </a>
  )
}
