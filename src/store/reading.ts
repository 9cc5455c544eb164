import { markGroupsRead, markPrivateChatRead } from '@/api/message'
import type { Chat, ChatKey } from './chat'
import { chatStore } from './chatStore'

const retryDelay = 5000

/** The chats whose report is under way or waits to be repeated. */
const reporting = new WeakSet<Chat>()

function sendReport({ type, targetId }: Chat, maxId: number) {
  const id = Number(targetId)
  return type === 'PRIVATE' ? markPrivateChatRead({ friendId: id, maxId }) : markGroupsRead({ groupIds: [id], maxId })
}

/** Repeats the call until the back end has it, or until the login has ended and the store has let go of the chat. */
async function report(chat: Chat) {
  if (reporting.has(chat)) return
  reporting.add(chat)
  while (chat.unreportedRead && chatStore.chats.includes(chat)) {
    const maxId = chat.unreportedRead
    await sendReport(chat, maxId).then(
      () => chatStore.setReadReported(chat, maxId),
      () => new Promise(resolve => setTimeout(resolve, retryDelay)),
    )
  }
  reporting.delete(chat)
}

/** Tells the back end of all that was read here and that it doesn't know yet, also from an earlier run of the app. */
export function reportReading(): void {
  for (const chat of chatStore.chats) if (chat.unreportedRead) void report(chat)
}

/** The user has seen all that this device holds of a chat. */
export function markChatRead(chat: ChatKey): void {
  chatStore.markRead(chat)
  reportReading()
}

/** Marks several groups as read with one call. If that fails, each is reported by itself. */
export async function markGroupChatsRead(chats: ChatKey[]): Promise<void> {
  const maxId = Math.max(...chats.map(chat => chatStore.markRead(chat)))
  try {
    await markGroupsRead({ groupIds: chats.map(({ targetId }) => Number(targetId)), maxId })
    for (const chat of chats) chatStore.setReadReported(chat, maxId)
  }
  finally {
    reportReading()
  }
}
