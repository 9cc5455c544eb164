import { RecruitType } from '@/api/recruitInvitation'
import { postTip } from '../chats/groups.ts'
import { findOwnEnterprise, placeMember } from '../contracts/members.ts'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { startContract } from '../signing/startContract.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addNode } from '../spaces/structure.ts'
import type { User } from '../users/records.ts'
import { signingName } from '../users/users.ts'
import type { Recruitment } from './records.ts'

/** Party B of a project contract is a work unit, so each partner gets a new one. */
function startPartnership(api: Api, { spaceId, nodeId, representativeId, business = '' }: Recruitment, name: string): Contract {
  const unitName = business.replace(/[^\u4E00-\u9FA5A-Za-z\d]/g, '') || '合作伙伴'
  const unit = addNode(api, { spaceId, parent: new Spaces(api).getNode(nodeId), name: unitName, isSigned: false })
  const contract = startContract(api, { type: 'CONT_PRO', name, initiatorId: representativeId, partyaId: nodeId, partybId: unit.id })
  // A natural person can't sign a project contract. He stays its initiator and invites someone who can.
  const entId = findOwnEnterprise(api, representativeId, nodeId)
  if (entId) placeMember(api, contract, { userId: representativeId, party: 'PARTY_A', isAgent: true, entId })
  return contract
}

/** Opens the contract between the inviting side and someone who replies. `entId` is the enterprise for which he acts. */
export function addReply(api: Api, recruitment: Recruitment, user: User, entId?: number): Contract {
  // The name tells the channels of one invitation apart, and must stay within the 50 characters of a contract's name.
  const name = `${recruitment.name.slice(0, 36)}（${signingName(user).slice(0, 12)}）`
  const contract = recruitment.type === RecruitType.PARTNER
    ? startPartnership(api, recruitment, name)
    : startContract(api, { type: 'CONT_ORG_JOB', name, initiatorId: recruitment.representativeId, partyaId: recruitment.nodeId })
  placeMember(api, contract, { userId: user.id, party: 'PARTY_B', isAgent: true, entId })
  api.world.table('recruitmentReplies').add({ recruitmentId: recruitment.id, userId: user.id, contractId: contract.id })
  postTip(api, contract.groupId, `${signingName(user)}响应了邀请「${recruitment.name}」`)
  return contract
}
