import { phonePattern } from './patterns'

/** Phones copy a mobile number with its country code, with dashes or blanks, and with invisible signs around it. Any other text stays as it is. */
export function toMobile(text: string): string {
  const number = text.replace(/[\s\p{Cf}+-]/gu, '').replace(/^(00)?86(?=1\d{10}$)/, '')
  return phonePattern.test(number) ? number : text
}
