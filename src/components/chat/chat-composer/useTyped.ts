import { reactive, toRaw, watch } from 'vue'
import type { GroupMember } from '@/api/group'
import { keyOf, type ChatKey } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { resetAtLogout } from '@/store/resetAtLogout'

interface Typed {
  text: string
  mentioned: Pick<GroupMember, 'userId' | 'showNickName'>[]
}

/** By chat, so that two pages with the same chat show the same words. */
const typedIn = new Map<string, Typed>()
resetAtLogout({ $reset: () => typedIn.clear() })

/** What the user has typed in a chat and not sent yet. It is stored with his chats, and waits there for him also when his login has ended meanwhile. */
export function useTyped(chat: ChatKey): Typed {
  const key = keyOf(chat)
  const record = `typed ${key}`
  const typed = typedIn.get(key) ?? reactive<Typed>({ text: '', mentioned: [] })
  if (!typedIn.has(key)) {
    typedIn.set(key, typed)
    void chatStore.recallRecord(record).then((kept) => { if (!typed.text) Object.assign(typed, kept) })
  }
  // It is stored at each key stroke, since a login can end at any moment.
  watch(() => typed.text, text => chatStore.keepRecord(record, text ? toRaw(typed) : undefined))
  return typed
}
