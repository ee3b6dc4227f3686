export interface ParsedLink {
  /** "" where the link names none. */
  scheme: string
  parameters: URLSearchParams
}

/** Whether a text is a link into this app. */
export function isOwnSchemeUrl(text: string | null | undefined): boolean {
  return !!text && (text.startsWith('lorvan') || text.startsWith('kadu'))
}

/** Own links carry their parameters where other addresses have a host: lorvan://pname=open_live&live=5. */
export function parseLink(link: string): ParsedLink {
  const address = isOwnSchemeUrl(link) ? link.replace(/^(lorvan|kadu):\/\//, '$&?') : link
  const [beforeFragment = ''] = address.split('#', 1)
  const start = beforeFragment.indexOf('?')
  // With its "?", as a text without one would lose a second one.
  const query = start < 0 ? '' : beforeFragment.slice(start)
  return { scheme: /^([a-z][a-z\d+.-]*):/i.exec(address)?.[1] ?? '', parameters: new URLSearchParams(query) }
}
