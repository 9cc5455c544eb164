import { toRaw } from 'vue'
import { settleEdit, type EditOptions } from '@/common/settleEdit'

const toText = (value: unknown) => JSON.stringify(toRaw(value) ?? null)
/** Keeps a missing value missing, so that a form's old value doesn't stay in its place. */
const copy = <Values extends object>(values: Values): Values => ({ ...values, ...JSON.parse(toText(values)) as Values })

/**
 * A form for a record that others may change meanwhile. It saves only the user's own changes, laid over the record as it is stored by then:
 *
 *     const edit = useEdit(draft, () => getCourse({ id }), { names: { 课程名称: 'title' } })
 *     const { record, frame, reload } = useRecord(edit.load)
 *     const save = useAction(() => edit.save(updateCourse))
 *
 * `read` gives the stored record as the form holds it, or `{}` for a new one. If both have changed the same value, the user chooses.
 * For a call that knows a repeat by its content, `read` leaves out what the call itself changes, such as a status.
 * A form that got its record from elsewhere starts from what stands in it when `useEdit` is called.
 */
export function useEdit<Form extends object>(form: Form, read: () => Promise<Partial<Form> | null | undefined>, options?: EditOptions<Form>) {
  let start = copy(form)
  /** What was last sent. It may be stored although no answer came. */
  let sent = start
  let isSaving = false

  const isChanged = () => toText(form) !== toText(start)

  /** Begins an edit, for a sheet that opens with a record that is already there. It answers false while the form still belongs to a record that is being saved. */
  function begin(stored: Partial<Form>): boolean {
    if (isSaving) return false
    Object.assign(form, copy(stored))
    start = sent = copy(form)
    return true
  }

  /** Fills the form with what is stored, unless the user has begun to write. Answers null if the record is gone. */
  async function load(): Promise<Form | null> {
    const stored = await read()
    if (!stored) return null
    if (!isChanged()) begin(stored)
    return form
  }

  /** Sends all values, and answers what `send` does: false if nothing was stored. It rejects silently if the user would rather go on writing. */
  async function save<Answer>(send: (merged: Form) => Promise<Answer>): Promise<Answer> {
    isSaving = true
    try {
      const stored = { ...start, ...copy(await read() ?? {}) }
      // An earlier try may have been stored although no answer came. What stands there as it was sent then is no change by somebody else.
      const known = { ...start }
      for (const name of Object.keys(stored) as (keyof Form)[]) {
        if (toText(stored[name]) === toText(sent[name])) known[name] = stored[name]
      }
      const merged = await settleEdit(known, copy(form), stored, options)
      // If the sending fails, the next try begins from here and asks nothing again.
      start = stored
      sent = copy(merged)
      // The form shows what is sent. Only the changed values are written, so that the others aren't redrawn.
      const shown = copy(merged)
      for (const name of Object.keys(shown) as (keyof Form)[]) {
        if (toText(form[name]) !== toText(shown[name])) form[name] = shown[name]
      }
      const answer = await send(merged)
      if (answer !== false) start = sent
      return answer
    }
    finally {
      isSaving = false
    }
  }

  return { begin, load, save, isChanged }
}
