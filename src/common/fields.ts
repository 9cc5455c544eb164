import { toRef } from 'vue'

/** One value of a form, which its row reads and writes. */
export interface Field<Value> { value: Value }

/** A field that is worked out from others, or that watches what is written. A template would unwrap a `computed`; this it hands on whole. */
export function toField<Value>(get: () => Value, set: (value: Value) => void = () => {}): Field<Value> {
  return {
    get value() { return get() },
    set value(next) { set(next) },
  }
}

export type Fields<Model> = { [Key in keyof Model]-?: Field<Model[Key]> }

/**
 * The fields of a reactive record, for `<form-text :field="fields.name">`.
 * With `v-model` the page itself would read every value, and each key stroke would redraw all of its rows.
 */
export function toFields<Model extends object>(model: Model): Fields<Model> {
  const made: Partial<Fields<Model>> = {}
  return new Proxy(made, {
    get(_, name) {
      const key = name as keyof Model
      // Vue asks objects for its own marks, such as `__v_isRef`.
      if (typeof name !== 'string' || name.startsWith('__')) return undefined
      return made[key] ??= toRef(model, key) as Fields<Model>[keyof Model]
    },
  }) as Fields<Model>
}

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
