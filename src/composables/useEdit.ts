import { toRaw } from 'vue'
import { settleEdit, type EditOptions } from '@/common/settleEdit'

const toText = (value: unknown) => JSON.stringify(toRaw(value) ?? null)
const copy = <Value>(value: Value): Value => JSON.parse(toText(value)) as Value

/**
 * A form for a record that others may change meanwhile. It saves only the user's own changes, laid over the record as it is stored by then:
 *
 *     const edit = useEdit(draft, () => getCourse({ id }), { names: { 课程名称: 'title' } })
 *     const { record, frame, reload } = useRecord(edit.load)
 *     const save = useAction(async () => { await updateCourse(await edit.merge()) })
 *
 * `read` gives the stored record as the form holds it. If both have changed the same value, the user chooses.
 */
export function useEdit<Form extends object>(form: Form, read: () => Promise<Partial<Form> | null | undefined>, options: EditOptions<Form>) {
  let start = copy(form)

  /** Begins an edit, for a sheet that opens with a record that is already there. */
  function begin(stored: Partial<Form>): void {
    Object.assign(form, copy(stored))
    start = copy(form)
  }

  /** Fills the form with what is stored, unless the user has begun to write. Answers null if the record is gone. */
  async function load(): Promise<Form | null> {
    const stored = await read()
    if (!stored) return null
    if (toText(form) === toText(start)) begin(stored)
    return form
  }

  /** Resolves with all values to send. It rejects silently if the user would rather go on writing. */
  async function merge(): Promise<Form> {
    const stored = { ...start, ...copy(await read() ?? {}) }
    const merged = await settleEdit(start, copy(form), stored, options)
    // The form shows what is sent. If that fails, the next try begins from here and asks nothing again.
    start = stored
    for (const name of Object.keys(merged) as (keyof Form)[]) {
      if (toText(form[name]) !== toText(merged[name])) form[name] = copy(merged[name])
    }
    return merged
  }

  return { begin, load, merge }
}
