/** Converts a length to CSS. Plain numbers and "rpx" are design units, also inside a calc(). */
export function toLength(length: string | number | undefined): string | undefined {
  if (length == null || length === '') return undefined
  const text = Number.isNaN(Number(length)) ? String(length) : `${length}rpx`
  return text.replace(/([\d.]+)rpx/g, 'calc(var(--spacing) * $1)')
}
