import { computed, inject, type InjectionKey } from 'vue'
import { findFault, type Field, type Rule } from '@/common/fields'
import type { FieldAttributes, FieldProps } from '../text-field.vue'

interface FormContext {
  props: { readonly: boolean, keepNotes: boolean }
  /** What the rows are waiting for, such as uploads. */
  waits: Set<() => Promise<unknown> | undefined>
}
export const formKey: InjectionKey<FormContext> = Symbol('form')

/** What every row of a `kz-form` takes. */
export interface RowProps {
  label: string
  /** The message for an empty value. It also marks the label. */
  required?: string
  /** Small print under the row. The read-only view leaves it out, unless the form has `keep-notes`. */
  note?: string
  /** Locks this row of a form that can be edited. */
  readonly?: boolean
}

/** What a row with a typed value hands on to `kz-form-input`. */
export interface InputAttributes extends FieldProps, FieldAttributes {
  /** Offers to read the value from a photo. */
  ocrBtn?: boolean
  onClickOcr?: () => void
  onChange?: (text: string) => void
}

/** A row's value and check, and the props for its `form-row`. */
export function useRow<Value>(props: RowProps & { field: Field<Value>, rules?: Rule<NonNullable<Value>>[] }) {
  const form = inject(formKey, undefined)
  const isReadonly = computed(() => !!(props.readonly || form?.props.readonly))
  const value = computed({
    get: () => props.field.value,
    set: (next) => { props.field.value = next },
  })
  const check = () => findFault(value.value as NonNullable<Value>, props.required, props.rules)
  const row = computed(() => ({ label: props.label, required: props.required, note: props.note, readonly: props.readonly, check }))
  return { value, isReadonly, row }
}
