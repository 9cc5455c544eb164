import { afterEach, beforeEach, expect, test } from 'vitest'
import { answerConfirmation, getAmendmentVote, startConfirmation } from '@/api/contractSigning'
import { answerContractInvitation } from '@/api/invite'
import { Role } from '@/api/space'
import { inviteToContract } from '../invitations/invitations.ts'
import { startServer, type Backend } from '../server.ts'
import { signContract } from '../signing/signContract.ts'
import { startContract } from '../signing/startContract.ts'
import { join, leave } from '../spaces/memberships.ts'
import { callAs, playStandIn } from '../testing.ts'
import { dissolveContract, placeMember } from './members.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

/** 赵一航 as a second governor of a node. */
const admitZhao = (nodeId: number) => join(backend.api, { userId: backend.demo.users.zhao.id, nodeId, role: Role.MANAGER })

test('an initiator stays in party A\'s space until his contract is signed or dissolved', () => {
  const { api, demo: { spaces } } = backend
  const initiator = admitZhao(spaces.storage.node.id)
  const parties = { partyaId: initiator.nodeId, partybId: spaces.units.commerce.id }
  const contract = startContract(api, { type: 'CONT_PRO', name: '商务合同', initiatorId: initiator.userId, ...parties })
  expect(() => leave(api, initiator)).toThrow('尚未签署')
  dissolveContract(api, contract)
  leave(api, initiator)
})

test('an invitation into a contract does not bring a removed member back into its space', async () => {
  const { api, demo: { users, contracts } } = backend
  const member = admitZhao(contracts.testing.partyaId)
  const { id } = inviteToContract(api, contracts.testing, { userId: member.userId, byId: users.gu.id, party: 'PARTY_A', isAgent: false })
  leave(api, member)
  const zhao = await callAs(backend, '赵一航')
  await expect(zhao(answerContractInvitation, { id, result: 'APPROVED' })).rejects.toThrow('邀请已取消')
})

test('another governor takes over the positions that a removed one signed for the organisation', async () => {
  const { api, demo: { users, spaces } } = backend
  const governor = admitZhao(spaces.alliance.node.id)
  const contract = startContract(api, { type: 'CONT_ORG_JOB', name: '联络岗位', initiatorId: governor.userId, partyaId: governor.nodeId })
  placeMember(api, contract, { userId: users.chen.id, party: 'PARTY_B', isAgent: true })
  signContract(api, contract)
  const [holder, successor] = [await callAs(backend, '陈思雨'), await callAs(backend, '顾明远')]
  const amendment = { contractId: contract.id, confirmType: 'REDIT_CONFIRM' } as const

  await holder(startConfirmation, amendment)
  expect(() => leave(api, governor)).toThrow('「联络岗位」的签约代表')
  playStandIn(backend, '到期事项', '联络岗位', '立即到期')
  leave(api, governor)
  await holder(startConfirmation, amendment)
  const { confirmMeInfo } = await successor(getAmendmentVote, { id: contract.id })
  await successor(answerConfirmation, { confirmPartyId: confirmMeInfo!.id, sts: 'APPROVED' })
  expect(contract.sts).toBe('EDITING')
})
