/** Shortens a name in the middle to fit the top bar, since names that begin alike differ at their ends. */
export function middleEllipsis(text: unknown, { fontSizeRpx = 14, widthRatio = 0.8, remainWidthRpx = 134 } = {}): string {
  if (typeof text !== 'string') return ''
  const budget = Math.floor((innerWidth * widthRatio - remainWidthRpx) / fontSizeRpx)
  if (text.length <= budget) return text
  const half = Math.max(2, Math.floor(budget / 2))
  return `${text.slice(0, half)}…${text.slice(1 - half)}`
}
