import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { enterGroup } from '../chats/groups.ts'
import type { Contract } from '../contracts/records.ts'
import type { ContractInvitation } from './records.ts'
import type { User } from '../users/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { findContractMember } from '../contracts/contractCalls.ts'
import { sendNotice, updateMatter } from '../notices/notices.ts'
import { findUser } from '../users/users.ts'

export function inviteToContract(api: Api, byId: number, contract: Contract, userId: number, role: Pick<ContractInvitation, 'partyType' | 'userTag'>): void {
  const spaces = new Spaces(api)
  const { partyType, userTag } = role
  const { id, sts } = api.world.table('contractInvitations').add({ contractId: contract.id, userId, ...role, sts: 'PENDING' })
  // For a position the other side is a person, who is asked into the first one's space.
  const isPosition = ['CONT_ENT_JOB', 'CONT_ORG_JOB'].includes(contract.type)
  const party = spaces.nodes.get(partyType === 'PARTY_A' || isPosition ? contract.partyaId : contract.partybId)
  const [templateType, title] = isPosition ? ['YQGWQY', '岗位签约邀请'] : userTag === 'AGENT' ? ['HYQDYQ', '签约代表邀请'] : ['HZQDYQ', '加入签约邀请']
  sendNotice(api, {
    userId,
    category: 'YQXX',
    templateType,
    title,
    content: `${spaces.users.get(byId)!.nickName}邀请您加入「${contract.name}」`,
    businessGroup: id,
    contentData: {
      id,
      sts,
      contType: contract.type,
      contractId: contract.id,
      partyType,
      userTag,
      partyId: party?.id,
      entId: party?.id,
      spaceId: party?.spaceId,
      spaceType: party && spaces.getSpace(party.spaceId).kind,
      industryId: party && spaces.getSpace(party.spaceId).industryId,
    },
  })
}

/** So many people can stand on one side of a contract. */
const partySize = 50

/** Finding people by what they have given out, and asking them into a contract. */
export function inviteCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const contracts = world.table('contracts')
  const members = world.table('contractMembers')
  const groups = world.table('groups')
  const spaceInvitations = world.table('invitations')
  const contractInvitations = world.table('contractInvitations')

  const isWaiting = (contractId: number, userId: number) =>
    !!contractInvitations.find(row => row.contractId === contractId && row.userId === userId && row.sts === 'PENDING')
  const memberOf = (contractId: number, userId: number) => findContractMember(api, contractId, userId)

  /** A person as the inviter sees them: what they belong to already, and what they are asked to. */
  function findCandidates(user: User, query: Record<string, string>) {
    const contractId = Number(query.contractId)
    const nodeId = Number(query.opeId)
    if (nodeId) spaces.mustBeIn(user, spaces.getNode(nodeId).spaceId)
    if (contractId && !memberOf(contractId, user.id)) throw new Refusal('您不在该合约内')
    const found = query.selectType === 'PHONE' ? findUser(api, 'phoneNo', query.phoneNo) : findUser(api, 'did', query.did)
    if (!found) return []
    const { id, nickName, realName, headImageUrl } = found
    const membership = spaces.membersOf(nodeId).find(({ userId }) => userId === id)
    return [{
      userId: id,
      userName: nickName,
      nickName,
      realName,
      headImageUrl,
      inOpe: !!membership,
      isInternal: !!membership?.isInternal,
      isOpeInviting: !!spaceInvitations.find(row => row.userId === id && row.nodeId === nodeId && !row.answer),
      isExists: !!memberOf(contractId, id),
      isInviteing: isWaiting(contractId, id),
    }]
  }

  api.get('/zanth-contract/app/contract-member-invite/queryUser', ({ user, query }) => findCandidates(user, query))
  api.get('/zanth-contract/app/contract-member-invite/v2/queryUser', ({ user, query }) => {
    const taken = members.filter(row => row.contractId === Number(query.contractId) && row.party === query.partyType).length
    return { queryUserList: findCandidates(user, query), ableJoinMemberCount: partySize - taken }
  })

  api.post('/zanth-contract/app/contract-member-invite/invite', ({ user, body }) => {
    const contract = contracts.get(body.contractId)
    if (!contract || !memberOf(contract.id, user.id)) throw new Refusal('您不在该合约内')
    const { partyType, userTag } = body
    for (const { userId } of body.inviteItemReqList as { userId: number }[]) {
      const invited = spaces.users.get(userId)
      if (!invited || memberOf(contract.id, invited.id) || isWaiting(contract.id, invited.id)) continue
      inviteToContract(api, user.id, contract, invited.id, { partyType, userTag })
    }
  })

  api.post('/zanth-contract/app/contract-member-invite/handleInvite', ({ user, body }) => {
    const invitation = contractInvitations.get(body.id)
    if (!invitation || invitation.userId !== user.id) throw new Refusal('邀请不存在')
    if (invitation.sts !== 'PENDING') throw new Refusal('该邀请已处理')
    const { id, contractId, partyType, userTag } = invitation
    invitation.sts = body.result === 'APPROVED' ? 'APPROVED' : 'REJECTED'
    updateMatter(api, id, { contentData: { sts: invitation.sts } })
    if (invitation.sts === 'REJECTED') return
    members.add({ contractId, userId: user.id, party: partyType, isAgent: userTag === 'AGENT' })
    enterGroup(api, user.id, groups.get(contracts.get(contractId)!.groupId)!)
  })
}
