import type { GroupChannel } from '../src/api/im.ts'
import type { Api } from './api.ts'
import type { Contract } from './services/contract.ts'
import type { Discussion } from './services/discussion.ts'
import type { Channel } from './spaces.ts'

/** What the people of a group work on together. Nothing for a plain group. */
export function findGroupChannel({ world }: Pick<Api, 'world'>, groupId: number): GroupChannel | undefined {
  const isOf = (row: { groupId: number }) => row.groupId === groupId
  const contract = world.table<Contract>('contracts').find(isOf)
  if (contract) return { id: contract.channelId, conId: contract.id, contractType: contract.type }
  const channel = world.table<Channel>('channels').find(isOf)
  if (!channel) return
  const { id, subType } = channel
  const discussion = world.table<Discussion>('discussions').find(isOf)
  return { id, subType, ...discussion && { discussionId: discussion.id, discussStatus: discussion.isEnded ? 3 : 0 } }
}
