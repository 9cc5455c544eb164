import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { describe } from '@/common/settleEdit'
import { sheet } from '@/platform/feedback'
import { createPageRecord, pageStack } from '@/platform/navigation'
import { useEdit } from './useEdit'

async function editBoth(choice: number) {
  let stored = { title: 'old', note: 'old' }
  const form = reactive({ title: '', note: '' })
  const edit = useEdit(form, async () => stored, { names: { 标题: 'title' } })
  await edit.load()
  form.title = 'mine'
  stored = { title: 'theirs', note: 'theirs' }
  const refuse = vi.fn(async (_merged: typeof stored) => false)
  const saving = edit.save(refuse)
  await expect.poll(() => sheet.value?.title).toBe('「标题」刚刚被他人修改为：theirs')
  sheet.value!.answer(choice)
  return { form, edit, refuse, saving }
}

it('saves what the user chooses when both have changed the same text, and asks only once', async () => {
  const { saving, refuse, edit } = await editBoth(0)
  await saving
  await edit.save(refuse)
  for (const nth of [1, 2]) expect(refuse).toHaveBeenNthCalledWith(nth, { title: 'mine', note: 'theirs' })

  const other = await editBoth(1)
  await other.saving
  expect(other.refuse).toHaveBeenCalledWith({ title: 'theirs', note: 'theirs' })
  expect(other.form.title).toBe('theirs')
})

it('shows of a long text the first and the last change, and not all between them', () => {
  const write = (start: string, end: string) => ({ text: `${start}${'一'.repeat(900)}${end}` })
  expect(describe({ start: write('甲', '甲'), stored: write('乙', '丙') })).toMatch(/^乙一{199}……一{199}丙$/)
})

it('saves nothing if he closes the question, and leaves his text in the form', async () => {
  const { saving, refuse, form } = await editBoth(-1)
  await expect(saving).rejects.toBeTypeOf('string')
  expect(refuse).not.toHaveBeenCalled()
  expect(form.title).toBe('mine')
})

it('does not replace what is being typed when the page loads again', async () => {
  const form = reactive({ title: '' })
  const edit = useEdit(form, async () => ({ title: 'stored' }), { names: {} })
  await edit.load()
  form.title = 'typing'
  await edit.load()
  expect(form.title).toBe('typing')
})

it('takes what was stored without an answer for the user’s own, even if he then goes back to the first text', async () => {
  let stored = { title: 'old', note: 'old' }
  const form = reactive({ title: '', note: '' })
  const edit = useEdit(form, async () => stored)
  await edit.load()
  const send = async (merged: typeof stored) => { stored = merged }

  form.title = 'first'
  await expect(edit.save(async (merged) => {
    await send(merged)
    throw new Error('The answer is lost.')
  })).rejects.toThrow('lost')
  form.title = 'old'
  await edit.save(send)
  expect(stored.title).toBe('old')

  stored = { title: 'theirs', note: 'theirs' }
  form.note = 'old'
  await edit.save(send)
  expect(stored).toEqual({ title: 'theirs', note: 'theirs' })
})

it('sends what stood there at the tap, and leaves a correction that is begun meanwhile in the form', async () => {
  const form = reactive({ title: '', note: '' })
  const edit = useEdit(form, async () => ({ title: 'old', note: 'theirs' }))
  await edit.load()
  form.title = 'whole'
  const send = vi.fn(async () => {})
  const saving = edit.save(send)
  form.title = 'half a corr'
  await saving
  expect(send).toHaveBeenCalledWith({ title: 'whole', note: 'theirs' })
  expect(form.title).toBe('half a corr')
  expect(edit.isChanged()).toBe(true)
})

it('keeps what a third person saves while the user is choosing', async () => {
  let stored = { title: 'old', note: 'old' }
  const form = reactive({ title: '', note: '' })
  const edit = useEdit(form, async () => stored)
  await edit.load()
  form.title = 'mine'
  stored = { title: 'theirs', note: 'old' }
  const send = vi.fn(async () => {})
  const saving = edit.save(send)
  await expect.poll(() => sheet.value).toBeTruthy()
  stored = { title: 'theirs', note: 'new' }
  sheet.value!.answer(0)
  await saving
  expect(send).toHaveBeenCalledWith({ title: 'mine', note: 'new' })
})

it('knows the user’s own words in another form of the same page, as the back end has tidied them', async () => {
  pageStack.splice(0, pageStack.length, createPageRecord('pages/home/index', {}, {}))
  let stored: Record<string, unknown> = { name: 'old', budget: 5 }
  const open = async () => {
    const form = reactive({ name: '', budget: '' as unknown })
    const edit = useEdit(form, async () => stored)
    await edit.load()
    return { form, edit }
  }
  const first = await open()
  Object.assign(first.form, { name: 'first ', budget: '100.50' })
  let answerFirst = () => {}
  const saving = first.edit.save(() => new Promise<void>((resolve) => { answerFirst = resolve }))
  const second = await open()
  await expect.poll(() => first.edit.isChanged()).toBe(true)
  stored = { name: 'first', budget: 100.5 }
  answerFirst()
  await saving

  Object.assign(second.form, { name: 'second', budget: '200' })
  const send = vi.fn(async () => {})
  await second.edit.save(send)
  expect(send).toHaveBeenCalledWith({ name: 'second', budget: '200' })
})
