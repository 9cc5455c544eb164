import { expect, test, vi } from 'vitest'
import { createApp, effectScope, ref } from 'vue'
import { useReplies } from './useReplies'

test('the answer to one reply leaves alone what is written to somebody else meanwhile', async () => {
  const answered = ref(1)
  const close = vi.fn()
  const answers: (() => void)[] = []
  const send = () => new Promise<void>(resolve => answers.push(resolve))
  const reply = createApp({}).runWithContext(() => effectScope().run(() => useReplies(() => answered.value, send, close)))!

  reply.text = 'to the first'
  const isAnswered = reply.submit()
  expect(reply.isSending).toBe(true)
  answered.value = 2
  reply.text = 'to the second'
  expect(reply.isSending).toBe(false)
  answers[0]!()
  await isAnswered
  expect(close).not.toHaveBeenCalled()
  expect(reply.text).toBe('to the second')
  answered.value = 1
  expect(reply.text).toBe('')
})
