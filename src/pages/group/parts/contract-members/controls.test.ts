import { expect, test } from 'vitest'
import type { ContractType } from '@/api/contract'
import { JoinStatus, parties, type ContractMember, type MemberTag } from '@/api/contractMember'
import { foldSuccessor, getExit, getPartyControls, type Standing } from './controls'
import { getViewerRole } from './viewerRole'

const person = (userId: number, tag: MemberTag, requestStatus: number = JoinStatus.JOINED) =>
  ({ userId, memberTagList: [tag], requestStatus }) as ContractMember
const seated = [person(1, 'AGENT')]
const signed = { signedFlag: 'Y', sts: 'SIGNED_SUCCESS' } as const
const confirming = { sts: 'CONFIRMING' } as const

/** All the controls that a viewer has, as words. */
function controlsOf(kind: ContractType, tags: string, state: Partial<Standing>, partyB = seated): string {
  const standing: Standing = { kind, role: getViewerRole(kind, tags.split(' ') as MemberTag[]), signedFlag: 'N', sts: 'EDITING', ...state }
  const ofParties = parties.flatMap((party) => {
    const { canAdd, canRemove, canRemoveAll } = getPartyControls(standing, party, party === 'PARTY_A' ? seated : partyB)
    return [canAdd && 'add', canRemove && 'remove', canRemoveAll && 'clear'].filter(Boolean).map(control => `${control}${party.at(-1)}`)
  })
  return [getExit(standing), ...ofParties].filter(Boolean).join(' ')
}

test.each<[ContractType, string, Partial<Standing>, string]>([
  ['CONT_ENT_JOB', 'INITIATOR PARTY_A AGENT', {}, 'disband addA removeA'],
  ['CONT_ENT_JOB', 'INITIATOR PARTY_A AGENT', confirming, 'addA removeA'],
  ['CONT_ENT_JOB', 'INITIATOR PARTY_A AGENT', { permissions: [] }, 'addA removeA'],
  ['CONT_ENT_JOB', 'INITIATOR PARTY_A USER', signed, 'memberLeave'],
  ['CONT_ENT_JOB', 'PARTY_B AGENT', { permissions: ['break_channel'] }, 'agentLeave'],
  ['CONT_PRO', 'INITIATOR', confirming, 'disband clearA clearB'],
  ['CONT_PRO', 'INITIATOR PARTY_B AGENT', {}, 'disband clearA addB removeB clearB'],
  ['CONT_PRO', 'INITIATOR PARTY_A AGENT', signed, ''],
  ['CONT_PRO', 'PARTY_A AGENT', {}, 'agentLeave addA removeA'],
  ['CONT_PRO', 'PARTY_B AGENT', { signedFlag: undefined }, ''],
  ['CONT_ORG', 'PARTY_A AUTHORIZER', {}, 'addA removeA'],
  ['CONT_ORG', 'PARTY_B USER', signed, 'memberLeave'],
  ['CONT_ORG', '', {}, ''],
  ['CONT_ORG_JOB', 'INITIATOR PARTY_A AGENT', {}, 'disband addA removeA'],
  ['CONT_ORG_JOB', 'INITIATOR PARTY_A AUTHORIZER', {}, 'addA'],
  ['CONT_ORG_JOB', 'PARTY_B AUTHORIZER AGENT', {}, 'agentLeave addB removeB'],
  ['CONT_ORG_JOB', 'PARTY_B AGENT', signed, 'addB removeB'],
  ['CONT_INDUSTRY', 'INITIATOR PARTY_A AGENT', signed, 'addA removeA'],
  ['CONT_INDUSTRY', 'PARTY_A AGENT', {}, 'removeA'],
  ['CONT_INDUSTRY', 'INITIATOR PARTY_A', {}, 'addA'],
  ['CONT_INDUSTRY', 'PARTY_B AUTHORIZER', {}, 'addB removeB'],
])('%s, %s, %j: %s', (kind, tags, state, controls) => {
  expect(controlsOf(kind, tags, state)).toBe(controls)
})

const crowd = (size: number) => Array.from({ length: size }, (_, id) => person(id, id ? 'USER' : 'AGENT'))

test.each<[string, ContractType, string, ContractMember[], boolean]>([
  ['the holder of an enterprise\'s position', 'CONT_ENT_JOB', 'INITIATOR', [], true],
  ['the holder of an organisation\'s', 'CONT_ORG_JOB', 'INITIATOR PARTY_A AGENT', [], true],
  ['the same by someone who has not started it', 'CONT_ORG_JOB', 'PARTY_A AUTHORIZER', [], false],
  ['a member while there is no representative', 'CONT_ORG_JOB', 'PARTY_A AUTHORIZER', [person(2, 'USER')], true],
  ['the first person of a project\'s party', 'CONT_PRO', 'INITIATOR PARTY_B AGENT', [], false],
  ['the twentieth', 'CONT_PRO', 'PARTY_B AGENT', crowd(19), true],
  ['one more', 'CONT_PRO', 'PARTY_B AGENT', crowd(20), false],
])('adding to party B: %s', (_, kind, tags, members, canAdd) => {
  expect(controlsOf(kind, tags, {}, members).includes('addB')).toBe(canAdd)
})

test('while a seat changes hands the present representative is marked, wherever he stands', () => {
  const successor = person(3, 'AGENT', JoinStatus.INVITED)
  expect(foldSuccessor([person(1, 'USER'), person(2, 'AGENT'), successor])).toEqual([person(1, 'USER'), person(2, 'AGENT', JoinStatus.INVITED)])
  expect(foldSuccessor([person(1, 'USER'), successor])).toEqual([person(1, 'USER'), successor])

  const memberAsked: ContractMember = { ...successor, memberTagList: ['AGENT', 'USER'] }
  expect(foldSuccessor([person(2, 'AGENT'), memberAsked])).toEqual([person(2, 'AGENT', JoinStatus.INVITED), { ...memberAsked, requestStatus: JoinStatus.JOINED }])
})
