import { expect, test } from 'vitest'
import { RequestStatus, type Friend, type FriendRequest } from '@/api/friend'
import { friendStore } from './friendStore'

test('a request that both have made already leaves nobody waiting, though its answer comes after the news', () => {
  friendStore.addFriend({ id: 2, nickName: '周雅宁' } as Friend)
  friendStore.addRequest({ id: 7, sendId: 1, recvId: 2, status: RequestStatus.PENDING } as FriendRequest)
  expect(friendStore.pending).toEqual([])
})
