import { findGroupMember } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { isCustomChannel } from '../spaces/channels.ts'
import type { Channel } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'

export function findChannel({ world }: Api, id: number): Channel {
  const channel = world.table('channels').get(id)
  if (!channel) throw new Refusal('频道不存在或已解散')
  return channel
}

/** Governors change the channels that they made. The others follow the memberships or their discussion. */
export function mustManage(api: Api, user: User, channel: Channel): Channel {
  new Spaces(api).mustGovern(user, channel.nodeId)
  if (!isCustomChannel(channel)) throw new Refusal('该频道不支持此操作')
  return channel
}

/** A channel is open to its members, and to the governors who manage it without being in it. */
export function mustSee(api: Api, user: User, channel: Channel): Channel {
  const isOpen = findGroupMember(api, user.id, channel.groupId) || (isCustomChannel(channel) && new Spaces(api).governs(user, channel.nodeId))
  if (!isOpen) throw new Refusal('您不在该频道内')
  return channel
}
