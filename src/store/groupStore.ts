import { defineStore } from 'pinia'
import { getGroups, type ChatGroup } from '@/api/group'
import type { ChatMessage } from '@/api/message'
import { loadOrRecall } from './loadOrRecall'
import { pinia } from './pinia'

/** A newly created channel arrives with a channel's field names instead of a group's. */
type NewGroup = ChatGroup | { groupId: number, channelName: string }

/** Counts the changes that the socket has told. */
let newsCount = 0

export const groupStore = defineStore('group', {
  state: () => ({
    groups: [] as ChatGroup[],
    /** The business talk whose members are shown. */
    currentProGroup: {} as Partial<ChatGroup>,
  }),
  getters: {
    groupsById: ({ groups }) => new Map(groups.map(group => [String(group.id), group])),
  },
  actions: {
    async loadGroup(load: typeof loadOrRecall = loadOrRecall): Promise<void> {
      const newsBefore = newsCount
      const groups = await load('groups', async () => await getGroups() ?? [])
      // The answer may be older than what the socket has told meanwhile.
      if (newsCount !== newsBefore) return this.loadGroup(load)
      this.groups = groups
    },
    addGroup(group: NewGroup) {
      newsCount++
      const added = 'groupId' in group ? { ...group, id: group.groupId, name: group.channelName } : group
      const known = this.findGroup(added.id)
      if (known) Object.assign(known, added, { quit: false })
      else this.groups.push(added)
    },
    removeGroup(groupId: number | string) {
      newsCount++
      const group = this.findGroup(groupId)
      if (group) group.quit = true
    },
    updateGroup(group: ChatGroup) {
      const known = this.findGroup(group.id)
      // A message that is no longer pinned is left out.
      if (known) Object.assign(known, { topMessage: null }, group)
    },
    updateTopMessage(groupId: number | string, topMessage: ChatMessage | null) {
      const group = this.findGroup(groupId)
      if (group) group.topMessage = topMessage
    },
    findGroup(groupId: number | string): ChatGroup | undefined {
      return this.groupsById.get(String(groupId))
    },
    setCurrentProGroup(group: Partial<ChatGroup>) {
      this.currentProGroup = group
    },
    clear() {
      this.$reset()
    },
  },
})(pinia)
