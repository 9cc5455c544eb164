import { isInForce } from '@/api/contract'
import {
  contractNamePattern,
  getModuleComments,
  getModuleData,
  getSubject,
  saveBaseInfo,
  saveCharter,
  saveContent,
  saveOrgTargets,
  savePostRules,
  saveTools,
  sendModuleComment,
  type ModuleData,
  type ModuleType,
} from '@/api/contractModule'
import { renameGroup } from '../chats/groups.ts'
import { getContract, getEditableContract, getVisibleContract, mustBeMember } from '../contracts/contracts.ts'
import { getModule, modulesOf } from '../contracts/modules.ts'
import type { Contract, Target } from '../contracts/records.ts'
import { tellModuleChanged } from '../contracts/rooms.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { ruleBaseOf } from '../positions/rules.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { addComment, toComment } from './moduleComments.ts'
import { toModuleData } from './moduleContents.ts'
import { toGrants } from './toolGrants.ts'

const place = { contractId: read.id, moduleId: read.id }
const flag = read.oneOf(['Y', 'N'])
const longText = read.text(200_000)
const target = read.object({
  targetName: read.optional(read.text(200), ''),
  timeLimitType: read.oneOf(['LIMITED', 'UNLIMITED']),
  endDateStr: read.optional(read.time, ''),
  progress: read.optional(read.number(0, 100), 0),
})
const toolChoice = read.object({
  toolCode: read.text(50),
  selectedFlag: flag,
  toolAuths: read.optional(read.list(read.object({ authKey: read.text(50), selectedFlag: flag }))),
})

/** Reading, saving and commenting on the modules of a contract. */
export function moduleCalls(api: Api): void {
  api.answer(getModuleData, { id: read.id }, (user, { id }) => {
    const module = getModule(api, id)
    return toModuleData(api, getVisibleContract(api, user.id, module.contractId), module)
  })
  api.answer(getSubject, { contractId: read.id, moduleType: read.oneOf(['SUBJECT']) }, (user, { contractId, moduleType }) => {
    const contract = getVisibleContract(api, user.id, contractId)
    return toModuleData(api, contract, modulesOf(api, contractId).find(({ type }) => type === moduleType)!) as ModuleData<'SUBJECT'>
  })

  /* Saving */

  function edit(user: User, { contractId, moduleId }: { contractId: number, moduleId: number }, type: ModuleType): Contract {
    const contract = getEditableContract(api, user.id, contractId)
    getModule(api, moduleId, { contractId, type })
    if (contract.type === 'CONT_PRO') throw new Refusal('项目合同内容请在电脑网页端编辑')
    // The others hear of it once the caller has written, a round trip before the saving phone announces it.
    queueMicrotask(() => tellModuleChanged(api, contract, type, user.id))
    return contract
  }

  api.answer(saveBaseInfo, { ...place, contName: read.text(200) }, (user, input) => {
    const contract = edit(user, input, 'BASE_INFO')
    if (!contractNamePattern.test(input.contName)) throw new Refusal('合同名称只能请输入中文、英文、数字及常见标点符号')
    if (contract.name === input.contName) return
    contract.name = input.contName
    renameGroup(api, contract.groupId, contract.name)
  })

  api.answer(saveContent, { ...place, content: longText }, (user, input) => {
    edit(user, input, 'CONTENT').terms.content = input.content
  })
  api.answer(saveCharter, { ...place, content: longText }, (user, input) => {
    edit(user, input, 'CHARTER').terms.charter = input.content
  })

  /** The signed targets stay as they are: only how far each has come is taken. */
  function reportProgress(user: User, { partybId, terms }: Contract, reported: Target[]) {
    if (!new Spaces(api).governorsOf(partybId!).includes(user.id)) throw new Refusal('只有下级组织的治理人才可以更新目标进度')
    const isSameList = reported.length === terms.targets.length && terms.targets.every(({ targetName }, i) => reported[i]!.targetName === targetName)
    if (!isSameList) throw new Refusal('组织目标已变更，请刷新后重试')
    for (const [i, signed] of terms.targets.entries()) signed.progress = reported[i]!.progress
  }

  api.answer(saveOrgTargets, { ...place, orgTargetRespList: read.list(target, 50) }, (user, input) => {
    const { contractId, moduleId, orgTargetRespList } = input
    getModule(api, moduleId, { contractId, type: 'ORG_TARGET' })
    const contract = getContract(api, contractId)
    if (isInForce(contract.sts)) reportProgress(user, contract, orgTargetRespList)
    else edit(user, input, 'ORG_TARGET').terms.targets = orgTargetRespList
  })

  // Only the ids are read, so that no other text can stand under the DID of a library's rule.
  api.answer(savePostRules, { ...place, postRuleModuleList: read.list(read.object({ id: read.id }), 50), showFlag: flag }, (user, input) => {
    const { terms, sourceId } = edit(user, input, 'POST_RULE')
    const offered = [...terms.postRules ?? [], ...ruleBaseOf(api, sourceId)]
    const rules = [...new Set(input.postRuleModuleList.map(({ id }) => id))].map((id) => {
      const rule = offered.find(known => known.id === id)
      if (!rule) throw new Refusal('该规则不在组织的规则库中')
      return rule
    })
    terms.postRules = input.showFlag === 'Y' ? rules : undefined
  })

  api.answer(saveTools, { ...place, toolRespListModule: read.list(toolChoice) }, (user, input) => {
    const contract = edit(user, input, 'TOOL')
    contract.terms.tools = toGrants(api, contract, input.toolRespListModule)
  })

  /* Comments */

  const commentPaging = { ...read.paging, pageSize: read.optional(read.integer(1, 2000), 10) }
  api.answer(getModuleComments, { ...place, ...commentPaging }, (user, { contractId, moduleId, ...paging }) => {
    getVisibleContract(api, user.id, contractId)
    getModule(api, moduleId, { contractId })
    return pageOf(api.world.table('moduleComments').filter(comment => comment.moduleId === moduleId).map(comment => toComment(api, comment)), paging)
  })

  api.answer(sendModuleComment, { ...place, content: read.text(1000).min(1) }, (user, { contractId, moduleId, content }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    return toComment(api, addComment(api, contract, getModule(api, moduleId, { contractId }), member, content))
  })
}
