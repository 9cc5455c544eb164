import { labelRule, MAX_LABELS, MAX_PICTURES } from '@/api/businessRules'
import { findFault, type Rule } from '@/common/rules'
import { read } from '../core/read.ts'

/** A text that keeps to the form's rules, and is refused with their messages. */
export const readByRule = (maxLength: number, ...rules: Rule[]) => read.words(maxLength).superRefine((text, context) => {
  const message = findFault(text, undefined, rules)
  if (message) context.addIssue({ code: 'custom', message })
})

export const readLabels = read.list(readByRule(5, labelRule), MAX_LABELS)
export const readPictures = read.list(read.url, MAX_PICTURES).min(1)
