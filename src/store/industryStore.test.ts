import { beforeEach, expect, test, vi } from 'vitest'
import type { Industry } from '@/api/system'
import '@/common/request'
import { chatStore } from './chatStore'
import { setCurrentIndustry } from './currentIndustry'
import { industryStore, type TalkChat } from './industryStore'

let answers: Record<string, unknown> = {}
let sent: [path: string, data: unknown][] = []
vi.mock('@/platform/network', () => ({
  getNetworkType: () => 'wifi',
  async sendRequest({ url, data }: { url: string, data: unknown }) {
    const path = url.split('/').at(-1)!
    sent.push([path, data])
    return { code: 1000, data: answers[path] ?? null }
  },
}))

beforeEach(() => {
  answers = {}
  sent = []
  chatStore.clear()
  industryStore.$reset()
})

test('reading all business chats empties their counts everywhere, once', async () => {
  const chats = ['70', '71', '72'].map((targetId, i) => ({ type: 'GROUP', targetId, unreadCount: [2, 0, undefined][i] }) as TalkChat)
  chatStore.openChat({ type: 'GROUP', targetId: 70, showName: '项目咨询' })
  chatStore.insertMessage({ id: 1, type: 0, content: '在吗', sendId: 2, groupId: 70, sendTime: 1, status: 1 }, { type: 'GROUP', targetId: 70 })
  industryStore.setChats_OppoAndProAndCircle(chats)
  expect(industryStore.getAllUnreadCount).toBe(2)
  await industryStore.clearALLUnreadCount()
  await industryStore.clearALLUnreadCount()
  expect([industryStore.getAllUnreadCount, chatStore.chats[0]!.unreadCount]).toEqual([0, 0])
  expect(sent).toEqual([['readedByGroupIds', { groupIds: [70], maxId: 1 }]])
})

test('system messages count in all, and those of the current industry by themselves', async () => {
  answers = { list: [{ id: 1, pageCode: 'XXTZ', unReadCount: 4 }, { id: 2, pageCode: 'YQXX' }, { id: 3, pageCode: 'DBTP', unReadCount: 1 }], unReadCount: 3 }
  setCurrentIndustry({ id: 6 } as Industry)
  await industryStore.getMessageCategoryList(false)
  expect(sent).toHaveLength(1)
  await industryStore.getMessageCategoryList()
  await vi.waitFor(() => expect(industryStore).toMatchObject({ getUnreadCount_System: 5, systemTypeId: 1, systemUunReadCount: 3 }))
  expect(sent.at(-1)).toEqual(['unReadCount', { categoryId: 1, industryId: 6 }])
})
