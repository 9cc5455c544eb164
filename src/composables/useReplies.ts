import { computed, reactive } from 'vue'
import { useAction } from './useAction'

/**
 * The texts that the user writes in one sheet to several people. Each stays with what it answers until it has been sent,
 * and while one is on its way he can write the next. `findAnswered` gives the id of what is answered now.
 * `send` answers false for a text that wasn't taken.
 */
export function useReplies(findAnswered: () => number, send: (text: string) => Promise<unknown>, close: () => void) {
  const drafts = reactive<Record<number, string>>({})
  const text = computed({ get: () => drafts[findAnswered()] ?? '', set: (typed) => { drafts[findAnswered()] = typed } })

  const sending = useAction(async ({ id }: { id: number }, written: string) => {
    if (await send(written) === false) return
    drafts[id] = ''
    if (findAnswered() === id) close()
  })
  const isSending = computed(() => sending.isRepeat({ id: findAnswered() }, text.value))

  return reactive({ text, isSending, submit: () => sending.run({ id: findAnswered() }, text.value) })
}
