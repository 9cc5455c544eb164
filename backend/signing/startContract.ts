import { hasSeats, isPosition, type ContractType } from '@/api/contract'
import { createGroup, renameGroup } from '../chats/groups.ts'
import { findOwnEnterprise, placeMember } from '../contracts/members.ts'
import { moduleTypesOf } from '../contracts/modules.ts'
import type { Contract, Terms } from '../contracts/records.ts'
import { tellModuleChanged } from '../contracts/rooms.ts'
import { formatDay, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { withRequiredTools } from './toolGrants.ts'

/** The contract between two nodes begins under the lower one's name, and follows it until it has a name of its own or is being confirmed. */
export function followRenaming(api: Api): void {
  api.events.on('nodeRenaming', ({ node, name }) => {
    const contract = api.world.table('contracts').find(({ type, partybId, isSigned }) => hasSeats(type) && partybId === node.id && !isSigned)
    if (!contract || node.name === name) return
    if (contract.sts !== 'EDITING') throw new Refusal(`「${contract.name}」正在确认或签署，暂时无法修改名称`)
    if (contract.name !== node.name) return
    contract.name = name
    renameGroup(api, contract.groupId, name)
    tellModuleChanged(api, contract, 'BASE_INFO')
  })
}

export interface ContractDraft extends Pick<Contract, 'name' | 'partyaId' | 'partybId' | 'partyaEntId' | 'initiatorId'> {
  type: ContractType
  /** The industry of party A's space, if none is named. */
  industryId?: number
  terms?: Partial<Terms>
}

function findEnterprises(api: Api, { type, initiatorId, partyaId, partybId, partyaEntId }: ContractDraft): Pick<Contract, 'partyaEntId' | 'partybEntId'> {
  if (type === 'CONT_INDUSTRY' || type === 'CONT_ENT_JOB') return { partyaEntId: partyaId, partybEntId: partybId }
  if (type === 'CONT_ORG_JOB') return { partyaEntId: partyaEntId ?? findOwnEnterprise(api, initiatorId, partyaId) }
  return {}
}

/**
 * Makes a contract with its modules and its channel; the caller has checked the initiator's right to it.
 * Between organisations and between work units he then takes a seat or invites. In the other types he represents party A at once.
 */
export function startContract(api: Api, draft: ContractDraft): Contract {
  const { world } = api
  const { type, name, initiatorId, partyaId, terms } = draft
  const spaces = new Spaces(api)
  const id = world.takeId()
  const createTime = Date.now()
  const contract = world.table('contracts').add({
    ...draft,
    ...findEnterprises(api, draft),
    id,
    contNo: `HT${formatDay(createTime).replaceAll('-', '')}${String(id).slice(-6)}`,
    sourceId: spaces.getNode(partyaId).rootId,
    industryId: draft.industryId ?? spaces.spaceOf(partyaId).industryId,
    formerUserIds: [],
    sts: 'EDITING',
    isSigned: false,
    createTime,
    groupId: createGroup(api, name).id,
    channelId: world.takeId(),
    terms: { content: '', charter: '', targets: [], posts: [], equityShares: [], amount: 0, ...terms, tools: withRequiredTools(type, terms?.tools ?? []) },
  })
  for (const moduleType of moduleTypesOf[type]) world.table('contractModules').add({ contractId: id, type: moduleType })

  const isSeated = isPosition(type) || type === 'CONT_INDUSTRY'
  const entId = contract.partyaEntId ?? findOwnEnterprise(api, initiatorId, partyaId)
  placeMember(api, contract, { userId: initiatorId, party: isSeated ? 'PARTY_A' : undefined, isAgent: isSeated, entId })
  return contract
}
