/** Checks of single values. The development back end runs the same ones, so nothing of Vue is imported here. */

/** What is wrong with a value, or nothing. An empty value meets no rule: that is for `required`. */
export type Rule<Value = string> = (value: Value) => string | false | undefined

export const matches = (pattern: RegExp, message: string): Rule => text => !pattern.test(text) && message

export const lengthBetween = (least: number, most: number, message: string): Rule => text => (text.length < least || text.length > most) && message

/** The number 0 and `false` are answers. */
export const isBlank = (value: unknown): boolean => value == null || (typeof value === 'string' && !value.trim()) || (Array.isArray(value) && !value.length)

/** The message of the first rule that a value breaks. `required` is the message for an empty value. */
export function findFault<Value>(value: Value | null | undefined, required?: string, rules: Rule<Value>[] = []): string | undefined {
  if (isBlank(value)) return required || undefined
  return rules.map(rule => rule(value!)).find(Boolean) || undefined
}
