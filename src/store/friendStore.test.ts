import { expect, test } from 'vitest'
import { RequestStatus, type Friend, type FriendRequest } from '@/api/friend'
import type { ChatMessage } from '@/api/message'
import { sendCallsWith } from '@/common/call'
import { friendStore } from './friendStore'
import { groupStore } from './groupStore'

test('a load whose answer is older than the news of the socket is asked again', async () => {
  const answers = [[], [{ id: 3 }]]
  const loadLists = async (key: string) => key === 'friends' || key === 'groups' ? structuredClone(answers[0]) : []
  const loading = [friendStore.loadFriend(loadLists as never), groupStore.loadGroup(loadLists as never)]
  friendStore.addFriend({ id: 3, nickName: '林嘉树' } as Friend)
  groupStore.addGroup({ id: 3, name: '储能频道' })
  answers.shift()
  await Promise.all(loading)
  expect([friendStore.isFriend(3), groupStore.findGroup(3)?.id]).toEqual([true, 3])
  // A cancelled account may have no name any more, and would break each list of friends.
  expect(friendStore.findFriend(3)?.showNickName).toBe('未知用户')
  friendStore.clear()
  groupStore.clear()
})

test('a request that both have made already leaves nobody waiting, though its answer comes after the news', () => {
  friendStore.addFriend({ id: 2, nickName: '周雅宁' } as Friend)
  friendStore.addRequest({ id: 7, sendId: 1, recvId: 2, status: RequestStatus.PENDING } as FriendRequest)
  expect(friendStore.pending).toEqual([])
})

test('lists that the back end leaves out because they are empty count as loaded', async () => {
  sendCallsWith(async ({ url }) => url.endsWith('/page') ? {} : null)
  const loadAnew = (_key: string, load: () => Promise<unknown>) => load()
  await Promise.all([friendStore.loadFriend(loadAnew as never), groupStore.loadGroup(loadAnew as never)])
  expect([friendStore.friends, friendStore.pending, groupStore.groups]).toEqual([[], [], []])
})

test('a remark or a pinned message that the back end leaves out is gone', () => {
  friendStore.addFriend({ id: 4, nickName: '山野', remarkNickName: '王工', showNickName: '王工' })
  groupStore.addGroup({ id: 4, name: '储能频道', topMessage: { id: 9 } as ChatMessage })
  friendStore.updateFriend({ id: 4, nickName: '山野', showNickName: '山野' })
  groupStore.updateGroup({ id: 4, name: '储能频道' })
  expect([friendStore.findFriend(4)?.remarkNickName, groupStore.findGroup(4)?.topMessage]).toEqual(['', null])
})
