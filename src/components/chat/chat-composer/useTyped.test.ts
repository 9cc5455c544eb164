import 'fake-indexeddb/auto'
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { setLoginInfo, type LoginInfo } from '@/common/login'
import { chatStore } from '@/store/chatStore'
import { userStore } from '@/store/userStore'
import { useTyped } from './useTyped'

async function openChatAs(id: number) {
  for (const store of [chatStore, userStore]) store.clear()
  setLoginInfo({ id, accessToken: 'token' } as LoginInfo)
  await chatStore.loadChat()
  return effectScope().run(() => useTyped({ type: 'GROUP', targetId: 1 }))!
}

test('what somebody has typed waits for his next sign-in, and the next user of the phone doesn\'t see it', async () => {
  const typed = await openChatAs(1)
  typed.mentioned.push({ userId: 3, showNickName: '林嘉树' })
  typed.text = '@林嘉树 三点'
  await expect.poll(() => chatStore.recallRecord('typed GROUP-1')).toEqual(typed)

  const next = await openChatAs(2)
  expect(await chatStore.recallRecord('typed GROUP-1')).toBeUndefined()
  expect(next.text).toBe('')
  const back = await openChatAs(1)
  await expect.poll(() => back).toEqual(typed)
})
