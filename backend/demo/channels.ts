import { ChannelSubType, ChannelType } from '@/api/channel'
import { enterGroup, postMessage } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { addChannel } from '../spaces/channels.ts'
import type { User } from '../users/records.ts'
import type { Demo } from './index.ts'

/** Two channels that a project's governor has made: one with him in it, and one without. */
export function seedChannels(api: Api, demo: Demo) {
  const { gu, zhou, lin } = demo.users

  function make(name: string, people: User[]) {
    const channel = addChannel(api, demo.spaces.storage.node, { name, type: ChannelType.SPACE, subType: ChannelSubType.CUSTOM })
    for (const { id } of people) enterGroup(api, id, channel.groupId)
    return channel
  }

  const safety = make('现场安全巡查', [gu, zhou, lin])
  happened(120, () => postMessage(api, { sendId: gu.id, groupId: safety.groupId, content: '巡查发现的隐患请当天发到这里，附上照片。' }))
  return { safety, archive: make('竣工资料归档', [zhou, lin]) }
}
