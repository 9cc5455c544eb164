import { hasSeats, isPosition } from '@/api/contract'
import { parties, PARTY_SIZE, type Party } from '@/api/contractMember'
import { answerContractInvitation, inviteToContract as sendInvitations, inviteTypes, type InviteType } from '@/api/invite'
import { agentsOf, enterpriseOf, findContractMember, getContract, membersOf, mustBeMember, nodeIdOf } from '../contracts/contracts.ts'
import { mustStillBelong } from '../contracts/leavers.ts'
import { employerOf, mustFitSeat } from '../contracts/members.ts'
import type { Contract, ContractInvitation, Member } from '../contracts/records.ts'
import { leadsParty, mayTakeSeat, mustHaveFreeSeat, mustHaveOpenSeats } from '../contracts/seats.ts'
import { pendingInvitationsOf } from '../contracts/subject.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { chooseIdentity, identityReaders, jobsOf } from '../spaces/identities.ts'
import type { Identity } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { acceptInvitation, inviteToContract, refuseInvitation } from './invitations.ts'

/** How many more people a party can take. */
export const roomInParty = (api: Api, contractId: number, party: Party): number =>
  PARTY_SIZE - membersOf(api, contractId, party).length - pendingInvitationsOf(api, contractId, party).length

/** A confirmation names the representatives, so a seat stays in its hands while one runs. */
function mustBeAtRest({ sts }: Contract) {
  if (sts !== 'SIGNED_SUCCESS' && sts !== 'EDITING') throw new Refusal('合约正在确认或签章，暂时无法更换代表')
}

/** Asking people into a contract, and their answers. */
export function inviteCalls(api: Api): void {
  const spaces = new Spaces(api)

  const inviterChecks: Record<InviteType, (contract: Contract, inviter: Member, party: Party) => void> = {
    ADD_AGENT(contract, inviter, party) {
      const mayInvite = inviter.userId === contract.initiatorId || (isPosition(contract.type) && leadsParty(contract, inviter, 'PARTY_A'))
      if (!mayInvite) throw new Refusal('仅有签约发起人具有此操作权限')
      mustHaveOpenSeats(contract)
      mustHaveFreeSeat(api, contract, party)
    },
    ADD_MEMBER(contract, inviter, party) {
      const isForOne = contract.type === 'CONT_ENT_JOB' && party === 'PARTY_B'
      if (!leadsParty(contract, inviter, party) || isForOne) throw new Refusal('您无权为该签约方邀请成员')
      if (contract.isSigned && hasSeats(contract.type)) throw new Refusal('合约已签署，无法再邀请成员')
    },
    CHANGE_AGENT(contract, inviter, party) {
      const canChange = contract.isSigned && hasSeats(contract.type)
      if (!canChange || !inviter.isAgent || inviter.party !== party) throw new Refusal('只有已签署合约的签约代表才可以更换自己')
      mustBeAtRest(contract)
      if (pendingInvitationsOf(api, contract.id, party).some(({ isAgent }) => isAgent)) throw new Refusal('已向新的签约代表发出邀请，请等待对方答复')
    },
  }

  /** Whoever is in the contract or asked into it is left out, unless he is asked to a seat that he may take. */
  function isNew({ id }: Contract, userId: number, party: Party, isAgent: boolean): boolean {
    const member = findContractMember(api, id, userId)
    const isAsked = pendingInvitationsOf(api, id).some(invitation => invitation.userId === userId)
    return !isAsked && (!member || (isAgent && mayTakeSeat(member, party)))
  }

  /**
   * Party A's people and an organisation's next representative come from the party's own space.
   * A stranger would otherwise become a member of it through the contract, past its admission rule.
   */
  function mustComeFromOwnSpace(contract: Contract, party: Party, inviteType: InviteType, userIds: number[]) {
    const isRestricted = inviteType === 'CHANGE_AGENT' ? contract.type === 'CONT_ORG' : party === 'PARTY_A'
    if (!isRestricted) return
    const { id: spaceId } = spaces.spaceOf(nodeIdOf(contract, party))
    if (!userIds.every(userId => spaces.homeOf(userId, spaceId))) throw new Refusal('只能从该签约方的数字空间成员中邀请')
  }

  api.answer(sendInvitations, {
    contractId: read.id,
    partyType: read.oneOf(parties),
    inviteType: read.oneOf(inviteTypes),
    userTag: read.oneOf(['USER', 'AGENT']),
    inviteItemReqList: read.list(read.object({ userId: read.id })).min(1),
  }, (user, { contractId, partyType: party, inviteType, userTag, inviteItemReqList }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    const isAgent = inviteType !== 'ADD_MEMBER'
    if (isAgent !== (userTag === 'AGENT')) throw new Refusal('邀请类型与身份不符')
    mustStillBelong(api, contract, member)
    inviterChecks[inviteType](contract, member, party)

    const chosen = [...new Set(inviteItemReqList.map(({ userId }) => userId))]
    if (chosen.some(userId => spaces.users.get(userId)?.deleted !== false)) throw new Refusal('用户不存在')
    if (isAgent && chosen.length > 1) throw new Refusal('签约代表只能邀请一人')
    const userIds = chosen.filter(userId => isNew(contract, userId, party, isAgent))
    if (!userIds.length) throw new Refusal('对方已在合约中或已被邀请')
    mustComeFromOwnSpace(contract, party, inviteType, userIds)
    if (!isAgent && userIds.length > roomInParty(api, contractId, party)) throw new Refusal(`每个签约方最多${PARTY_SIZE}人`)

    const replacedId = inviteType === 'CHANGE_AGENT' ? user.id : undefined
    for (const userId of userIds) inviteToContract(api, contract, { userId, byId: user.id, party, isAgent, replacedId })
  })

  /** A member of the party's space takes part as what he is there. Anyone else chooses one of his enterprises, or none. */
  function findEnterprise(contract: Contract, { userId, party }: ContractInvitation, wish: Partial<Identity>): number | undefined {
    const nodeId = nodeIdOf(contract, party)
    if (contract.type === 'CONT_INDUSTRY' && !jobsOf(api, userId).some(job => job.nodeId === nodeId)) throw new Refusal('您不是该企业的成员')
    return employerOf(chooseIdentity(api, userId, nodeId, wish))
  }

  /** The contract may have moved on since the invitation was sent. */
  function mustStillHaveSeat(contract: Contract, { party, replacedId }: ContractInvitation) {
    const seated = agentsOf(api, contract.id, party)[0]
    if (seated?.userId !== replacedId) throw new Refusal('该签约方已有签约代表')
    if (replacedId) mustBeAtRest(contract)
    else mustHaveOpenSeats(contract)
  }

  api.answer(answerContractInvitation, {
    id: read.id,
    result: read.oneOf(['APPROVED', 'REJECTED']),
    ...identityReaders,
  }, (user, { id, result, ...wish }) => {
    const invitation = api.world.table('contractInvitations').get(id)
    if (invitation?.userId !== user.id) throw new Refusal('邀请不存在')
    if (invitation.sts !== 'PENDING') throw new Refusal(invitation.sts === 'CANCELED' ? '邀请已取消' : '该邀请已处理')
    const contract = getContract(api, invitation.contractId)
    if (result === 'REJECTED') return refuseInvitation(api, contract, invitation)

    const entId = findEnterprise(contract, invitation, wish)
    if (invitation.isAgent) {
      mustStillHaveSeat(contract, invitation)
      mustFitSeat(contract, entId)
    }
    // What is signed binds the party's enterprise, and its payments go there.
    if (invitation.replacedId && contract.type === 'CONT_PRO' && entId !== enterpriseOf(contract, invitation.party)) {
      throw new Refusal('新的签约代表须属于该签约方的企业')
    }
    acceptInvitation(api, contract, invitation, entId)
  })
}
