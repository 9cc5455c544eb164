import { expect, test, vi } from 'vitest'
import type { ContractType } from '@/api/contract'
import type { ContractMember, MemberTag, Party } from '@/api/contractMember'
import '@/common/request'
import type { PartyChange } from '@/utils/contractMembers'
import { getPartyTap, getSeatActions, toSeating, type PartyTap, type Seat } from './partyActions'

const sendRequest = vi.hoisted(() => vi.fn(async (_request: { url: string, data: object }) => ({ code: 1000, data: null })))
vi.mock('@/platform/network', () => ({ getNetworkType: () => 'wifi', sendRequest }))

test.each<[ContractType, string, Party, 'empty' | 'taken' | 'signed', PartyTap | undefined]>([
  ['CONT_PRO', 'INITIATOR', 'PARTY_A', 'empty', 'freeSeat'],
  ['CONT_ORG', 'AGENT PARTY_A', 'PARTY_B', 'empty', 'onlyInitiator'],
  ['CONT_ENT_JOB', 'INITIATOR', 'PARTY_A', 'empty', undefined],
  ['CONT_ORG_JOB', 'INITIATOR', 'PARTY_B', 'empty', 'inviteHolder'],
  ['CONT_INDUSTRY', 'INITIATOR', 'PARTY_B', 'empty', 'addMembers'],
  ['CONT_ENT_JOB', 'USER PARTY_A', 'PARTY_B', 'signed', 'members'],
  ['CONT_PRO', 'INITIATOR AGENT PARTY_B', 'PARTY_B', 'taken', 'initiatorSeat'],
  ['CONT_PRO', 'INITIATOR AGENT PARTY_B', 'PARTY_A', 'taken', 'overseenSeat'],
  ['CONT_ORG', 'INITIATOR USER PARTY_A', 'PARTY_A', 'taken', 'overseenSeat'],
  ['CONT_ORG', 'AGENT PARTY_B', 'PARTY_B', 'taken', 'agentSeat'],
  ['CONT_ORG', 'AGENT PARTY_B', 'PARTY_A', 'taken', undefined],
  ['CONT_ORG', 'USER PARTY_B', 'PARTY_B', 'taken', undefined],
  ['CONT_PRO', 'INITIATOR AGENT PARTY_A', 'PARTY_A', 'signed', 'alreadySigned'],
])('%s: %s taps %s, %s', (contType, tags, party, state, tap) => {
  expect(getPartyTap({ contType, signedFlag: state === 'signed' ? 'Y' : 'N' }, tags.split(' ') as MemberTag[], party, state === 'empty')).toBe(tap)
})

const [user, agent, member] = [1, 2, 3]
const members = [{ userId: member, memberTagList: ['USER'] }, { userId: agent, memberTagList: ['AGENT'] }] as ContractMember[]

async function sent({ request }: PartyChange) {
  await request.send(request.input as never)
  const { url, data } = sendRequest.mock.lastCall![0]
  return [url.match(/contract-member\/([^?]+)/)![1], data]
}

for (const [partyType, tag, seating] of [['PARTY_A', '甲方', 'INITIATOR_2_PARTYA_AGENT'], ['PARTY_B', '下级组织', 'INITIATOR_2_PARTYB_AGENT']] as const) {
  const seat: Seat = { contractId: 9, party: partyType, tag, members, userId: user }

  test(`${partyType}: the initiator takes the seat`, async () => {
    expect(await sent(toSeating(seat))).toEqual(['changeRole', { contractId: 9, sourceUserId: user, changeType: seating }])
  })

  test.each([
    ['initiatorSeat', '离席', 'changeRole', { sourceUserId: user, changeType: 'INITIATOR_LEAVE_PARTY' }, undefined],
    ['initiatorSeat', `（我）转为${tag}普通成员`, 'changeRole', { sourceUserId: user, changeType: 'AGENT_2_MEMBER' }, undefined],
    ['overseenSeat', '将此代表转为所属方普通签约成员', 'changeRole', { sourceUserId: agent, changeType: 'AGENT_2_MEMBER' }, undefined],
    ['overseenSeat', '仅移出此代表', 'remove', { userId: agent, partyType }, [agent]],
    ['overseenSeat', '将此方成员全部移出签约', 'party/disband', { partyType }, [member, agent]],
    ['agentSeat', `（我）转为${tag}普通成员`, 'changeRole', { sourceUserId: user, changeType: 'AGENT_2_MEMBER' }, undefined],
    ['agentSeat', '仅自己退出', 'remove', { userId: user, partyType }, [user]],
    ['agentSeat', `${tag}全员退出`, 'party/disband', { partyType }, [member, agent]],
  ] as const)(`${partyType}: %s, %s`, async (group, text, call, body, removedIds) => {
    const change = getSeatActions(group, seat).find(action => action.text === text)!.change!
    expect(await sent(change)).toEqual([call, { contractId: 9, ...body }])
    expect(change.removedIds).toEqual(removedIds)
  })
}
