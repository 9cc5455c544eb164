/** A vote's rate as a percentage, halves upward. The first rounding removes the float error that makes 0.285 × 100 less than 28.5. */
export function formatPercent(rate: number | undefined, decimals = 0): number {
  const scale = 10 ** decimals
  return Math.round(Number(((rate || 0) * 100 * scale).toFixed(6))) / scale
}
