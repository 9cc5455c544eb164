import {
  contractProgresses,
  contractTypes,
  findContractIdentity,
  findContractPage,
  findContracts,
  findStageContractPage,
  findStageContracts,
  getContract as getContractInfo,
  getContractBaseInfo,
  getContractBetween,
  getContractIdentity,
  getContractVersion,
  getContractVersions,
  toFlag,
  type ContractBaseInfo,
  type ContractFilter,
  type ContractIdentity,
} from '@/api/contract'
import type { ModuleType } from '@/api/contractModule'
import { canSee, findContractMember, getVisibleContract, tagsOf, versionsOf } from '../contracts/contracts.ts'
import { moduleTypesOf } from '../contracts/modules.ts'
import type { Contract } from '../contracts/records.ts'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { User } from '../users/records.ts'
import { byNickname } from '../users/users.ts'
import { toContractInfo } from './contractInfo.ts'
import { findContractBetween, queryContracts, toListItem } from './contractQuery.ts'

const anyId = read.optional(read.id)
const anyFlag = read.optional(read.oneOf(['Y', 'N']))
const filter = {
  contType: read.optional(read.oneOf(contractTypes)),
  sourceId: anyId,
  industryId: anyId,
  partyaId: anyId,
  partybId: anyId,
  partybEntId: anyId,
  unionPartyId: anyId,
  unionPartyEntIds: read.optional(read.list(read.id)),
  myselfFlag: anyFlag,
  signedFlag: anyFlag,
  stageSts: read.optional(read.oneOf(contractProgresses)),
  stsList: read.optional(read.list(read.text(30))),
  isHasModule: anyFlag,
  showModuleList: read.optional(read.list(read.oneOf<ModuleType>(Object.values(moduleTypesOf).flat()))),
}
/** Some lists ask for everything as one page. */
const paging = { ...read.paging, pageSize: read.optional(read.integer(1, 9999), 10) }

/** Reading contracts: one, its versions, and lists of them. */
export function contractCalls(api: Api): void {
  const contracts = api.world.table('contracts')
  const dissolved = api.world.table('dissolvedContracts')

  api.answer(getContractInfo, { id: read.id }, (user, { id }) => {
    // Whoever has refused to join needs the channel and the module ids to announce that, but none of the content.
    const contract = contracts.get(id) ?? dissolved.get(id)
    const isOutside = contract?.formerUserIds.includes(user.id) && (dissolved.get(id) || !canSee(api, user.id)(contract))
    return isOutside ? toContractInfo(api, contract!, () => false) : toContractInfo(api, getVisibleContract(api, user.id, id))
  })

  function toBaseInfo(user: User, contract?: Contract): ContractBaseInfo {
    const memberFlag = toFlag(findContractMember(api, contract?.id, user.id))
    const flags = { isUserInContract: memberFlag, isContractExists: toFlag(contract), allowEnterContract: memberFlag }
    if (!contract || !canSee(api, user.id)(contract)) return flags
    const { id, groupId, name, channelId, sts, type, isSigned } = contract
    return { ...flags, id, groupId, groupName: name, channelId, sts, contType: type, signedFlag: toFlag(isSigned) }
  }

  api.answer(getContractBaseInfo, { id: read.id }, (user, { id }) => {
    // The app looks at the membership first, and the people of a dissolved contract are to hear that it is gone.
    const wasMember = dissolved.get(id)?.formerUserIds.includes(user.id)
    return { ...toBaseInfo(user, contracts.get(id)), ...wasMember && { isUserInContract: toFlag(true) } }
  })
  api.answer(getContractBetween, { partyaId: read.id, partybId: read.id }, (user, { partyaId, partybId }) =>
    toBaseInfo(user, findContractBetween(api, partyaId, partybId)))

  function toIdentity(user: User, contractId: number): ContractIdentity | null {
    const { id, phoneNo } = user
    const member = findContractMember(api, contractId, id)
    if (!member) return null
    const contract = contracts.get(contractId)!
    const { channelId, groupId } = contract
    return { id, ...byNickname(user), phoneNo, partyType: member.party, memberTagList: tagsOf(contract, member), channelId, groupId }
  }

  api.answer(getContractIdentity, { id: read.id }, (user, { id }) => toIdentity(user, id))
  api.answer(findContractIdentity, { contractId: read.id, isNullThrow: read.optional(read.boolean, true) }, (user, { contractId, isNullThrow }) => {
    const identity = toIdentity(user, contractId)
    if (!identity && isNullThrow) throw new Refusal('您不在该合约内')
    return identity
  })

  api.answer(getContractVersions, { id: read.id }, (user, { id }) => {
    const versions = versionsOf(api, getVisibleContract(api, user.id, id)).reverse()
    return { content: versions.map(version => ({ id, docId: version.id, contName: version.shown.contName, endSignTime: formatTime(version.signTime) })) }
  })
  api.answer(getContractVersion, { id: read.id, docId: anyId }, (user, { id, docId }) => {
    const contract = getVisibleContract(api, user.id, id)
    const version = versionsOf(api, contract).findLast(signed => !docId || signed.id === docId)
    if (docId && !version) throw new Refusal('该版本不存在')
    return version?.shown ?? toContractInfo(api, contract)
  })

  const list = (user: User, wanted: ContractFilter) => queryContracts(api, user.id, wanted).map(contract => toListItem(api, user.id, contract, wanted))
  function page(user: User, wanted: ContractFilter & { current: number, pageSize: number, size?: number }) {
    const { data, totalCount } = pageOf(queryContracts(api, user.id, wanted), { current: wanted.current, pageSize: wanted.size ?? wanted.pageSize })
    return { data: data.map(contract => toListItem(api, user.id, contract, wanted)), totalCount }
  }
  api.answer(findContracts, filter, list)
  api.answer(findStageContracts, filter, list)
  api.answer(findContractPage, { ...filter, ...paging, size: read.optional(read.integer(1, 1000)) }, page)
  api.answer(findStageContractPage, { ...filter, ...paging }, page)
}
