/** For a merchant's personal values that come without a masked form. Unlike those of `common/mask`, they hide a number's length. */

export function maskIdNumber(number: string): string {
  if (number.length > 6) return number.slice(0, 3) + '*'.repeat(12) + number.slice(-4)
  return number && `${number[0]}****${number.at(-1)}`
}

export function maskMobile(mobile: string): string {
  if (mobile.length > 4) return `${mobile.slice(0, 3)}****${mobile.slice(-4)}`
  return mobile && `${mobile[0]}***`
}
