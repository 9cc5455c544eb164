import { toRaw } from 'vue'
import { mergeEdit, type Clash, type EditRules } from '@/common/mergeEdit'
import { showActionSheet } from '@/platform/feedback'

interface EditOptions<Form> extends Pick<EditRules, 'itemKeys'> {
  /** The fields by their names on the screen. Fields that make sense only together, such as a province and its city, share one name. */
  names: Record<string, (keyof Form & string) | (keyof Form & string)[]>
}

const PUT_OFF = 'The user has gone back to his form.'

const copy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(toRaw(value))) as Value

/** Texts are shown; pictures, files and codes mean nothing to a reader. */
const describe = (values: object) => Object.values(values).filter(value => typeof value === 'string' && !/^(https?:|\/|\d+$)/.test(value)).join(' ')

/**
 * A form for a record that others may change meanwhile. It saves only the user's own changes, laid over the record as it is stored by then:
 *
 *     const edit = useEdit(draft, () => getCourse({ id }), { names: { 课程名称: 'title' } })
 *     const { record, frame, reload } = useRecord(edit.load)
 *     const save = useAction(async () => { await updateCourse(await edit.merge()) })
 *
 * `read` gives the stored record as the form holds it. If both have changed the same value, the user chooses.
 */
export function useEdit<Form extends object>(form: Form, read: () => Promise<Partial<Form> | null | undefined>, { names, itemKeys }: EditOptions<Form>) {
  let start = copy(form)
  const groups = Object.values(names).map(fields => [fields].flat())

  /** Begins an edit, for a sheet that opens with a record that is already there. */
  function begin(stored: Partial<Form>): void {
    Object.assign(form, copy(stored))
    start = copy(form)
  }

  /** Fills the form with what is stored, unless the user has begun to write. Answers null if the record is gone. */
  async function load(): Promise<Form | null> {
    const stored = await read()
    if (!stored) return null
    if (JSON.stringify(form) === JSON.stringify(start)) begin(stored)
    return form
  }

  /** Resolves with all values to send. It rejects silently if the user would rather look at his form again. */
  async function merge(): Promise<Form> {
    const stored = { ...start, ...copy(await read() ?? {}) }
    const mergeAll = () => mergeEdit(start, copy(form), stored, { groups, itemKeys })
    const { merged, clashes } = mergeAll()
    if (!clashes.length) return merged
    const choice = await showActionSheet(['保存我的内容', '采用对方的内容'], tellClashes(clashes))
    if (choice < 0) throw PUT_OFF
    for (const clash of clashes) {
      // He has seen it now, so he isn't asked again if the save fails.
      Object.assign(start, clash.stored)
      if (choice === 1) Object.assign(form, copy(clash.stored))
    }
    return mergeAll().merged
  }

  function tellClashes(clashes: Clash[]): string {
    const lines = clashes.map(({ fields, stored }) => {
      const name = Object.keys(names).find(label => [names[label]].flat().includes(fields[0] as keyof Form & string))
      const text = describe(stored)
      return `${name ? `「${name}」` : '您修改的内容'}刚刚被他人修改${text && `为：${text}`}`
    })
    return lines.join('\n')
  }

  return { begin, load, merge }
}
