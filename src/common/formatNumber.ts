/** A count in little room: 999, 1.2k, 1.5w. */
export function formatNumber(count: number): string {
  if (count >= 10000) return `${(count / 10000).toFixed(1)}w`
  return count >= 1000 ? `${(count / 1000).toFixed(1)}k` : String(count)
}
