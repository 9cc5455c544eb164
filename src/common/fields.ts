import { toRef } from 'vue'

export * from './rules'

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
