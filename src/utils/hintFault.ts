import { findFault, type Rule } from '@/common/rules'
import { showToast } from '@/platform/feedback'

/** Tells in a toast what is wrong with a typed text, and returns it. A text that is still empty gets no hint. */
export function hintFault(text: string, ...rules: Rule[]): string | undefined {
  const fault = findFault(text, undefined, rules)
  if (fault) showToast(fault)
  return fault
}
