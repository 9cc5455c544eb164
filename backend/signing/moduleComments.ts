import type { ModuleComment } from '@/api/contractModule'
import type { Comment, Contract, Member, Module } from '../contracts/records.ts'
import { partyTags, toModuleUser } from '../contracts/subject.ts'
import { formatMinute } from '../core/answers.ts'
import type { Api } from '../core/api.ts'

/** A comment keeps the role that its writer had then. */
export function addComment(api: Api, contract: Contract, module: Module, { userId, party, isAgent }: Member, content: string): Comment {
  const showTag = party ? `${partyTags[contract.type][party]}${isAgent ? '代表' : '成员'}` : '签约发起人'
  return api.world.table('moduleComments').add({ moduleId: module.id, userId, showTag, content, createTime: Date.now() })
}

export function toComment(api: Api, { createTime, ...comment }: Comment): ModuleComment {
  const { nickName, headImageUrl } = toModuleUser(api, comment.userId)
  const time = formatMinute(createTime)
  return { ...comment, showNickName: nickName, headImage: headImageUrl, createTime: time, updateTime: time }
}
