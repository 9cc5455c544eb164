import { ChangeDetail, ChangeType, findMemberChanges, type MemberChangeRecord } from '@/api/memberTool'
import { formatTime, pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { MemberChange } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'

const { JOINED, REMOVED, ROLE_CHANGED } = ChangeType

const typeNames = { [JOINED]: '加入', [REMOVED]: '移除', [ROLE_CHANGED]: '变动' }
const details: Record<ChangeDetail, { type: ChangeType, name: string }> = {
  [ChangeDetail.FOUNDED]: { type: JOINED, name: '创建空间' },
  [ChangeDetail.SCANNED]: { type: JOINED, name: '扫码加入' },
  [ChangeDetail.INVITED]: { type: JOINED, name: '受邀加入' },
  [ChangeDetail.CONTRACTED]: { type: JOINED, name: '签约加入' },
  [ChangeDetail.DISMISSED]: { type: ROLE_CHANGED, name: '免去治理人' },
  [ChangeDetail.APPOINTED]: { type: ROLE_CHANGED, name: '设为治理人' },
  [ChangeDetail.REMOVED]: { type: REMOVED, name: '移除成员' },
}

export function changeLogCalls(api: Api): void {
  const spaces = new Spaces(api)

  function toRecord({ id, spaceId, userId, detail, byId, time }: MemberChange): MemberChangeRecord {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
    const initiator = byId ? spaces.personIn(spaceId, byId) : undefined
    return {
      id,
      nickName,
      headImageUrl,
      changeTypeText: typeNames[details[detail].type],
      operateTime: formatTime(time),
      changeDetailType: detail,
      changeDetailTypeText: details[detail].name,
      operateNickName: initiator?.nickName,
      operateHeadImageUrl: initiator?.headImageUrl,
    }
  }

  // A project's motions lead every member to the log, so it asks for no tool.
  const query = { opeId: read.id, changeType: read.optional(read.oneOf(ChangeType)), ...read.paging }
  api.answer(findMemberChanges, query, (user, { opeId, changeType, ...paging }) => {
    spaces.mustBeFormal(user, spaces.getNode(opeId).spaceId)
    const changes = api.world.table('memberChanges')
      .filter(({ nodeId, detail }) => nodeId === opeId && (changeType === undefined || details[detail].type === changeType))
      .sort((a, b) => b.time - a.time || b.id - a.id)
    return pageOf(changes.map(toRecord), paging)
  })
}
