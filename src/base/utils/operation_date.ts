/** When a room manager muted, kicked or appointed someone; `seconds` since 1970, empty for none. */
export function formatOperationDate(seconds: number | null | undefined): string {
  if (!seconds) return ''
  const date = new Date(seconds * 1000)
  const pad = (part: number) => String(part).padStart(2, '0')
  return `操作: ${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`
}
