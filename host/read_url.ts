/** `URL.parse`, which is younger than the web views that the client serves. */
export function readUrl(text: string, base?: string | URL): URL | null {
  try {
    return new URL(text, base)
  } catch {
    return null
  }
}
