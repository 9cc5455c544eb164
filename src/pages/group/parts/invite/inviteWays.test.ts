/*
 * Follows an invitation from the opener that builds it to what the page shows. The first table
 * takes invitations that lead to the page and checks their source, the ways offered and the title.
 * The second takes those that are picked in place, where the source is '0' and the picker's type
 * and the ids it searches by matter instead. The last test covers the choice of space for a
 * representative.
 */
import { expect, test } from 'vitest'
import type { ContractInfo, ContractType } from '@/api/contract'
import type { Invitation, InviteIdentity } from '@/store/inviteStore'
import { toAgentOpening, toChangeOpening, toMemberOpening } from '@/utils/inviteOpeners'
import { getInviteSource } from '@/utils/inviteSource'
import { getPageTitle, getWays } from './inviteWays'

/**
 * Every id has its own number, so an expected value tells which field was read: 12 can only be
 * partyaEntId, and 22 only partybEntId.
 */
const ids = { id: 9, partyaSpaceId: 10, partyaId: 11, partyaEntId: 12, partybSpaceId: 20, partybId: 21, partybEntId: 22, channelInfo: { rootOpeId: 1 } }
/**
 * The cast lets these few fields pass for a whole contract. The contract is unsigned unless a row
 * says 'Y'.
 */
const of = (contType: ContractType, signedFlag = 'N') => ({ ...ids, contType, signedFlag }) as ContractInfo
/**
 * Invitations to a space are written out here, not built by an opener. They have no signedFlag, so
 * only isInternal can take ways away from them.
 */
const intoSpace = (spaceType: InviteIdentity['spaceType'], partyType: InviteIdentity['partyType'], isInternal = 0): Invitation => ({
  inviteInfo: { spaceId: 10, opeId: 11 },
  inviteIdentity: { spaceType, partyType, isInternal, inviteType: 'ADD_MEMBER', userTag: 'USER', contractOrSpace: 'space', isDirectInvite: false, isPostContract: false },
})

// The numbers are the types of the ways in the order shown. A signed contract keeps only the
// tagged ways: member B of a project goes from 2 to 7 down to 3 alone. With isInternal set, the
// enterprise way, 2, drops out of the space's list. An invitation without a source still has a
// title, but no ways.
test.each<[string, Invitation, string | undefined, number[], string]>([
  ['project, seat A', toAgentOpening(of('CONT_PRO'), 'PARTY_A'), '12', [8], '邀请甲方签约代表'],
  ['project, seat B', toAgentOpening(of('CONT_PRO'), 'PARTY_B'), '13', [4, 5, 6, 7], '邀请乙方签约代表'],
  ['project, member A', toMemberOpening(of('CONT_PRO'), 'PARTY_A'), '3', [8], '邀请签约成员'],
  ['project, member B', toMemberOpening(of('CONT_PRO'), 'PARTY_B'), '2', [2, 3, 4, 5, 6, 7], '邀请签约成员'],
  ['signed project, member B', toMemberOpening(of('CONT_PRO', 'Y'), 'PARTY_B'), '2', [3], '邀请签约成员'],
  ['organisation, seat A', toAgentOpening(of('CONT_ORG'), 'PARTY_A'), '4', [1], '邀请上级签约代表'],
  ['organisation, seat B', toAgentOpening(of('CONT_ORG'), 'PARTY_B'), '5', [1, 4, 5, 6, 7], '邀请下级签约代表'],
  ['organisation, member B', toMemberOpening(of('CONT_ORG'), 'PARTY_B'), '6', [2, 4, 5, 6, 7], '邀请签约成员'],
  ['signed organisation, member B', toMemberOpening(of('CONT_ORG', 'Y'), 'PARTY_B'), '4', [1], '邀请签约成员'],
  ['organisation\'s position', toMemberOpening(of('CONT_ORG_JOB'), 'PARTY_B', { isEmpty: true }), '5', [1, 4, 5, 6, 7], '邀请乙方签约代表'],
  ['enterprise\'s position', toAgentOpening(of('CONT_ENT_JOB'), 'PARTY_B'), '8', [2, 4, 5, 6, 7], '邀请乙方签约代表'],
  ['organisation space', intoSpace('0', 'PARTY_T'), '1', [2, 5, 6, 9], '添加组织数字空间成员'],
  ['project space, by a natural person', intoSpace('1', 'PARTY_T', 1), '1', [5, 6, 9], '添加项目数字空间成员'],
  ['enterprise space', intoSpace('2', 'PARTY_T'), '11', [5, 6, 9, 4], '添加企业数字空间成员'],
  ['enterprise without authentication', intoSpace('2', 'PARTY_S'), '10', [5, 6, 9, 4], '添加企业/机构数字空间成员'],
  ['unsigned organisation', intoSpace('0', 'PARTY_S'), undefined, [], '添加组织数字空间成员'],
])('%s', (_, invitation, source, ways, title) => {
  // Source, ways and title are compared as one array, so that a failing row shows all three at
  // once.
  expect([getInviteSource(invitation), getWays(invitation).map(({ type }) => type), getPageTitle(invitation.inviteIdentity)]).toEqual([source, ways, title])
})

// The ids show whose side is searched. For the organisation's position, side B is still looked for
// with party A's ids, 10 and 11, unless the authorised person invites; then entId 22 is used.
test.each([
  ['enterprise\'s position, A', toMemberOpening(of('CONT_ENT_JOB'), 'PARTY_A'), 2, { spaceId: 10, opeId: 12 }],
  ['organisation\'s position, A', toMemberOpening(of('CONT_ORG_JOB'), 'PARTY_A'), 1, { spaceId: 10, opeId: 11 }],
  ['organisation\'s position, B', toMemberOpening(of('CONT_ORG_JOB'), 'PARTY_B'), 2, { spaceId: 10, opeId: 11 }],
  ['the same by the authorised person', toMemberOpening(of('CONT_ORG_JOB'), 'PARTY_B', { isAuthorizer: true }), 10, { entId: 22 }],
  ['industry, B', toMemberOpening(of('CONT_INDUSTRY'), 'PARTY_B'), 10, { spaceId: 20, opeId: 22, entId: 22 }],
  ['a project\'s successor', toChangeOpening(of('CONT_PRO'), 'PARTY_B', 3), 2, { opeId: 21, changeUserId: 3 }],
  ['an organisation\'s successor', toChangeOpening(of('CONT_ORG'), 'PARTY_A', 3), 0, { opeId: 11, changeUserId: 3 }],
])('picked in place: %s', (_, opening, type, inviteInfo) => {
  // All these rows share the source, so the picker's type is what tells them apart.
  expect(getInviteSource(opening)).toBe('0')
  // Only the listed fields are compared, so an opening may carry more without failing.
  expect(opening).toMatchObject({ picker: { type }, inviteInfo })
})

// Space 20 is party B's in the contract, so it is kept with its opeId.
test('a representative is looked for in the current space only if it is one of the contract\'s', () => {
  expect(toAgentOpening(of('CONT_ORG'), 'PARTY_B', { id: 20, opeId: 21 }).inviteInfo).toMatchObject({ spaceId: 20, opeId: 21 })
  // Space 70 belongs to neither party, so the search falls back to party A's ids.
  expect(toAgentOpening(of('CONT_ORG'), 'PARTY_B', { id: 70, opeId: 71 }).inviteInfo).toMatchObject({ spaceId: 10, opeId: 11 })
})
