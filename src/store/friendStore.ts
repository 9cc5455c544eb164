import { defineStore } from 'pinia'
import { getFriendRequests, getFriends, RequestStatus, type Friend, type FriendRequest } from '@/api/friend'
import { isSame } from '@/common/isSame'
import { personName } from '@/common/personName'
import { loadOrRecall } from './loadOrRecall'
import { pinia } from './pinia'
import { userStore } from './userStore'

const getPendingRequests = async (isReceive: boolean) => (await getFriendRequests({ isReceive, current: 1, size: 100 })).data ?? []

/** A remark that the user has removed is left out, and must not stay in the older record. */
const complete = (friend: Friend): Friend => ({ remarkNickName: '', ...friend, showNickName: personName(friend.showNickName) })

/** Counts the changes of friends and requests that the socket or an answer has told. */
let newsCount = 0

export const friendStore = defineStore('friend', {
  state: () => ({
    friends: [] as Friend[],
    /** The rows of the request page that loaded last. */
    requests: [] as FriendRequest[],
    /** All open requests, whichever page is shown. */
    pending: [] as FriendRequest[],
  }),
  getters: {
    friendsById: ({ friends }) => new Map(friends.map(friend => [String(friend.id), friend])),
    /** The requests that wait for the user's answer. */
    received: ({ pending }) => pending.filter(({ recvId }) => isSame(recvId, userStore.userInfo.id)),
  },
  actions: {
    async loadFriend(load: typeof loadOrRecall = loadOrRecall): Promise<void> {
      const newsBefore = newsCount
      const [friends, received, sent] = await Promise.all([
        load('friends', async () => await getFriends() ?? []),
        load('received-requests', () => getPendingRequests(true)),
        load('sent-requests', () => getPendingRequests(false)),
      ])
      // These answers may be older than the news that has come meanwhile.
      if (newsCount !== newsBefore) return this.loadFriend(load)
      this.friends = friends.map(complete)
      this.pending = []
      this.keepPending([...received, ...sent])
    },
    addFriend(friend: Friend) {
      newsCount++
      const known = this.findFriend(friend.id)
      if (known) Object.assign(known, complete(friend), { deleted: false })
      else this.friends.push(complete(friend))
      this.pending = this.pending.filter(({ sendId, recvId }) => !isSame(sendId, friend.id) && !isSame(recvId, friend.id))
    },
    removeFriend(userId: number | string) {
      newsCount++
      const friend = this.findFriend(userId)
      if (friend) friend.deleted = true
    },
    updateFriend(friend: Friend) {
      const known = this.findFriend(friend.id)
      if (known) Object.assign(known, complete(friend))
    },
    updateOnlineStatus({ id, userId = id, ...status }: { id?: number, userId?: number } & Partial<Friend>) {
      const friend = userId && this.findFriend(userId)
      if (friend) Object.assign(friend, status)
    },
    findFriend(userId: number | string): Friend | undefined {
      return this.friendsById.get(String(userId))
    },
    isFriend(userId: number | string): boolean {
      const friend = this.findFriend(userId)
      return !!friend && !friend.deleted
    },
    /** Whether the user has sent that person a request that is still open. */
    hasAsked(userId: number | string): boolean {
      return this.pending.some(({ sendId, recvId }) => isSame(sendId, userStore.userInfo.id) && isSame(recvId, userId))
    },
    /** Whether that person has sent the user a request that is still open. */
    isAskedBy(userId: number | string): boolean {
      return this.pending.some(({ sendId }) => isSame(sendId, userId))
    },
    findRequest(requestId: number | string): FriendRequest | undefined {
      return [...this.requests, ...this.pending].find(({ id }) => isSame(id, requestId))
    },
    /** The answer to a request can arrive after the news that both are friends by now. */
    addRequest(request: FriendRequest) {
      if (this.isFriend(request.sendId) || this.isFriend(request.recvId)) return
      newsCount++
      this.removeRequest(request.id)
      this.requests.unshift(request)
      this.keepPending([request])
    },
    removeRequest(requestId: number | string) {
      newsCount++
      this.requests = this.requests.filter(({ id }) => !isSame(id, requestId))
      this.pending = this.pending.filter(({ id }) => !isSame(id, requestId))
    },
    setRequests(requests: FriendRequest[]) {
      this.requests = requests
      this.keepPending(requests)
    },
    keepPending(requests: FriendRequest[]) {
      const ids = new Set(requests.map(({ id }) => String(id)))
      this.pending = [
        ...requests.filter(({ status }) => status === RequestStatus.PENDING),
        ...this.pending.filter(({ id }) => !ids.has(String(id))),
      ]
    },
    clear() {
      this.$reset()
    },

    /* Published names, which the app itself doesn't use */

    isInRecvRequest(userId: number | string): boolean { return this.hasAsked(userId) },
    isInSendRequest(userId: number | string): boolean { return this.isAskedBy(userId) },
  },
})(pinia)
