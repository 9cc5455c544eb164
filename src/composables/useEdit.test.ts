import { expect, it } from 'vitest'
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
  const merged = edit.merge()
  await expect.poll(() => sheet.value?.title).toBe('「标题」刚刚被他人修改为：theirs')
  sheet.value!.answer(choice)
  return { form, edit, merged }
}

it('saves what the user chooses when both have changed the same text, and asks only once', async () => {
  const { merged, edit } = await editBoth(0)
  expect(await merged).toEqual({ title: 'mine', note: 'theirs' })
  expect(await edit.merge()).toEqual({ title: 'mine', note: 'theirs' })

  const other = await editBoth(1)
  expect(await other.merged).toEqual({ title: 'theirs', note: 'theirs' })
  expect(other.form.title).toBe('theirs')
})

it('saves nothing if he closes the question, and leaves his text in the form', async () => {
  const { merged, form } = await editBoth(-1)
  await expect(merged).rejects.toBeTypeOf('string')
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
