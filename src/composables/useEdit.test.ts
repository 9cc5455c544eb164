import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { sheet } from '@/platform/feedback'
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
