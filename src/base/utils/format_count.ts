/** A count for a small place: 12345 is "1.23w". */
export function formatCount(count: number): string {
  if (count <= 0) return '0'
  if (count < 10_000) return String(count)
  if (count < 10_000_000) return `${(count / 10_000).toFixed(count > 1_000_000 ? 0 : 2)}w`
  if (count < 100_000_000) return `${(count / 10_000_000).toFixed(1)}kw`
  return `${(count / 100_000_000).toFixed(1)}亿`
}
