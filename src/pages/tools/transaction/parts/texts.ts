import { MEGABYTE } from '@/common/files'

/** 1000B, 2.00Kb, 1.00Mb. Megabytes begin at 0.99. */
export function attachmentSizeText(bytes: number): string {
  if (bytes < 1024) return `${bytes}B`
  return bytes < 1014 * 1024 ? `${(bytes / 1024).toFixed(2)}Kb` : `${(bytes / MEGABYTE).toFixed(2)}Mb`
}

export const viewCountText = (count = 0): string => count < 10_000 ? String(count) : '1w+'

/** The choice that the form handed to a picker. An address that was typed or cut off gives none. */
export function readChoice<Choice>(data = ''): Choice | undefined {
  try {
    return JSON.parse(data) ?? undefined
  }
  catch {
    return undefined
  }
}
