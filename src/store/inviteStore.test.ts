import { beforeEach, expect, test, vi } from 'vitest'
import '@/common/request'
import { inviteStore, type Chosen, type InviteIdentity } from './inviteStore'

const sendRequest = vi.hoisted(() => vi.fn(async (_request: { url: string, data: object }) => ({ code: 1000, data: null })))
vi.mock('@/platform/network', () => ({ getNetworkType: () => 'wifi', sendRequest }))

const inviteInfo = { contractId: 9, spaceId: 31, opeId: 11, changeUserId: 4 }
const userList = [{ userId: 2 }]
const toSpace = { spaceType: '0', opeId: 11, spaceId: 31, userIdSet: [2] }
const toContract = { contractId: 9, partyType: 'PARTY_A', inviteType: 'CHANGE_AGENT', userTag: 'AGENT', inviteItemReqList: userList, changeUserId: 4 }
const toPosition = { contractId: 8, partyType: 'PARTY_B', inviteType: 'ADD_AGENT', userTag: 'AGENT', inviteItemReqList: userList }

beforeEach(() => {
  sendRequest.mockClear()
  inviteStore.$reset()
})

test.each<[Partial<InviteIdentity>, Partial<Chosen>, string, object]>([
  [{ contractOrSpace: 'space' }, {}, 'inviteJoin', toSpace],
  [{ contractOrSpace: 'space' }, { isCheck: 2, contractId: 8 }, 'invite', toPosition],
  [{ contractOrSpace: 'space', spaceType: '1' }, { isCheck: 2, contractId: 8 }, 'inviteJoin', { ...toSpace, spaceType: '1' }],
  [{}, {}, 'invite', toContract],
  [{}, { contractId: 8 }, 'invite', { ...toContract, contractId: 8 }],
])('an invitation as %j of %j goes to %s', async (identity, chosen, call, body) => {
  inviteStore.setInviteInfo({ inviteInfo, inviteIdentity: { partyType: 'PARTY_A', inviteType: 'CHANGE_AGENT', userTag: 'AGENT', ...identity } })
  await inviteStore.sendInvite({ idList: [2], userList, ...chosen })
  const { url, data } = sendRequest.mock.calls[0]![0]
  expect([url.split('?')[0]!.split('/').at(-1), data]).toEqual([call, body])
})

test('what a new invitation leaves open stays as it was', () => {
  inviteStore.setInviteInfo({ inviteInfo, inviteIdentity: { isDirectInvite: true } })
  inviteStore.setInviteInfo({ inviteInfo: { spaceId: 32 }, inviteIdentity: { spaceType: '2' } })
  expect(inviteStore.inviteInfo).toEqual({ spaceId: 32 })
  expect(inviteStore.inviteIdentity).toMatchObject({ isDirectInvite: true, spaceType: '2', partyType: 'PARTY_B' })
})
