import { createBusinessTalk, findBusinessTalks, findExistingTalk, TalkType } from '@/api/talk'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findGroupMember } from './members.ts'
import { findTalk, openTalk, toTalk } from './talks.ts'

export function talkCalls(api: Api): void {
  const question = { bizType: read.oneOf(TalkType), bizId: read.id, recvId: read.id }

  api.answer(findBusinessTalks, { bizTypes: read.list(read.oneOf(TalkType)) }, (user, { bizTypes }) => api.world.table('talks')
    .filter(({ bizType, groupId }) => bizTypes.includes(bizType) && !!findGroupMember(api, user.id, groupId))
    .map(talk => toTalk(api, talk, user.id)))

  api.answer(findExistingTalk, question, (user, asked) => {
    const talk = findTalk(api, user.id, asked)
    return talk && findGroupMember(api, user.id, talk.groupId) ? toTalk(api, talk, user.id) : null
  })

  const opening = { ...question, name: read.optional(read.words(200)), sendEntId: read.optional(read.id) }
  api.answer(createBusinessTalk, opening, (user, asked) => toTalk(api, openTalk(api, user.id, asked), user.id))
}
