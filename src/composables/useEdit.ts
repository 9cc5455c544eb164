import { toRaw } from 'vue'
import { getUserId } from '@/common/login'
import { forgetActs } from '@/common/onceSteps'
import { Queues } from '@/common/queues'
import { isSameValue } from '@/common/sameValue'
import { settleEdit, type EditOptions } from '@/common/settleEdit'
import { showToast } from '@/platform/feedback'
import { topPage, writeLink } from '@/platform/navigation'
import { resetAtLogout } from '@/store/resetAtLogout'

const toText = (value: unknown) => JSON.stringify(toRaw(value) ?? null)
/** Keeps a missing value missing, so that a form's old value doesn't stay in its place. */
const copy = <Values extends object>(values: Values): Values => ({ ...values, ...JSON.parse(toText(values)) as Values })

interface SentForm {
  /** Whose page it was sent from, and with which query. */
  place: string
  /** The opening of the form that has sent it. */
  form: object
  values: object
  /** When the answer came or was lost. Until then the values may be stored at any time. */
  answeredAt: number
}

const MOST_KEPT = 20
/** What was sent last from all forms. Who opens a form again while he is still saving it finds his own words stored there, and not somebody else's. */
const sentForms: SentForm[] = []
/** Counts the reads and answers, to tell which came first. */
let now = 0
/** A record is saved whole, so a save that was overtaken by the next one from the same place would undo it. */
const saves = new Queues()
// A call that is under way at the sign-out never ends, and the saves after the next sign-in must not wait for it.
resetAtLogout({
  $reset() {
    saves.clear()
    sentForms.length = 0
  },
})

/**
 * A form for a record that others may change meanwhile. It saves only the user's own changes, laid over the record as it is stored by then:
 *
 *     const edit = useEdit(draft, () => getCourse({ id }), { names: { 课程名称: 'title' } })
 *     const { record, frame, reload } = useRecord(edit.load)
 *     const save = useAction(() => edit.save(updateCourse))
 *
 * `read` gives the stored record as the form holds it, or `{}` for a new one. It names every field, so that an emptied one stays empty.
 * If both have changed the same value, the user chooses.
 * For a call that knows a repeat by its content, `read` leaves out what the call itself changes, such as a status.
 * A form that got its record from elsewhere starts from what stands in it when `useEdit` is called.
 */
export function useEdit<Form extends object>(form: Form, read: () => Promise<Partial<Form> | null | undefined>, options?: EditOptions<Form>) {
  const page = topPage()
  const place = page ? `${getUserId()} ${writeLink(page.path, page.query)}` : `form ${++now}`
  /** What the form began from. */
  let start = { values: copy(form), readAt: now }
  let newest = start
  let isSaving = false

  const isChanged = () => toText(form) !== toText(start.values)

  function beginAt(time: number, stored: Partial<Form>): boolean {
    if (isSaving) return false
    Object.assign(form, copy(stored))
    newest = start = { values: copy(form), readAt: time }
    return true
  }

  /** Begins an edit, for a sheet that opens with a record that is already there. While the form still belongs to one that is being saved, it says so and answers false. */
  function begin(stored: Partial<Form>): boolean {
    if (isSaving) showToast('正在提交，请稍候')
    return beginAt(++now, stored)
  }

  /** Fills the form with what is stored, unless the user has begun to write. Answers null if the record is gone. */
  async function load(): Promise<Form | null> {
    const time = ++now
    const stored = await read()
    if (!stored) return null
    if (!isChanged()) beginAt(time, stored)
    return form
  }

  async function readNewest(): Promise<Form> {
    const readAt = ++now
    newest = { values: { ...start.values, ...copy(await read() ?? {}) }, readAt }
    return newest.values
  }

  /** What the form began from, and in place of it what the user himself has stored since, also when no answer told so. */
  function findBeginning(own: Form, stored: Form): Form {
    const sentFromHere = sentForms.filter(sent => sent.place === place && sent.answeredAt > start.readAt)
    const beginning = { ...start.values }
    for (const name of Object.keys(stored) as (keyof Form)[]) {
      // Another opening of the form has sent what this one doesn't show. Where the user has changed nothing here, it stands.
      const isTouched = toText(own[name]) !== toText(start.values[name])
      const known = sentFromHere.filter(sent => isTouched || sent.form === form).map(({ values }) => values as Partial<Form>)
      if (known.some(values => name in values && isSameValue(values[name], stored[name]))) beginning[name] = stored[name]
    }
    return beginning
  }

  /** Sends all values, and answers what `send` does: false if nothing was stored. It rejects silently if the user would rather go on writing. */
  async function save<Answer>(send: (merged: Form) => Promise<Answer>): Promise<Answer> {
    // What the user means is what stands there at his tap. A correction that he has only begun must not go out.
    const own = copy(form)
    isSaving = true
    try {
      return await saves.inTurn(place, () => saveOwn(own, send))
    }
    finally {
      isSaving = false
    }
  }

  async function saveOwn<Answer>(own: Form, send: (merged: Form) => Promise<Answer>): Promise<Answer> {
    const lastSeen = newest.values
    const stored = await readNewest()
    const merged = await settleEdit(findBeginning(own, stored), own, stored, options, readNewest)
    // Somebody else has written over what was lost before. Sent again as it is, it must not get the first answer.
    if (!isSameValue(newest.values, lastSeen) && !isSameValue(newest.values, merged)) forgetActs()
    // If the sending fails, the next try begins from here and asks nothing again.
    start = newest
    const sent: SentForm = { place, form, values: copy(merged), answeredAt: Infinity }
    sentForms.push(sent)
    sentForms.splice(0, sentForms.length - MOST_KEPT)
    // The form shows what is sent, except where the user writes on. Unchanged values aren't written, so that they aren't redrawn.
    const shown = copy(merged)
    for (const name of Object.keys(shown) as (keyof Form)[]) {
      if (toText(form[name]) === toText(own[name]) && toText(form[name]) !== toText(shown[name])) form[name] = shown[name]
    }
    const answer = await send(merged).finally(() => { sent.answeredAt = ++now })
    if (answer !== false) start = { ...start, values: copy(merged) }
    return answer
  }

  return { begin, load, save, isChanged }
}
