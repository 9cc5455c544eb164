import { expect, test } from 'vitest'
import type { InviteCandidate } from '@/api/invite'
import { SpaceType, SpaceTypeText } from '@/api/space'
import { ListType } from '@/utils/inviteOpeners'
import { getLabels, getOffer, getRoleLine, type Offer, type Picking } from './pickerRows'
import { getDecision, getTip, getTitle, type Decision } from './pickerRules'

const enterprise = { variant: SpaceType.ENTERPRISE, spaceType: SpaceTypeText.ENTERPRISE }
const project = { variant: SpaceType.PROJECT, spaceType: SpaceTypeText.PROJECT }
const organisation = { variant: SpaceType.ORGANISATION, spaceType: SpaceTypeText.ORGANISATION }
const friends = { type: ListType.FRIENDS }
const position = { isPostContract: true }
const agent = { userTag: 'AGENT' } as const
const space = { contractOrSpace: 'space' } as const
const projectSuccessor = { ...enterprise, ...agent, spaceType: '1', source: '0', isChangeAgent: true } as const

const toPicking = (given: Partial<Picking>) =>
  ({ ...enterprise, type: ListType.OWN_ENTERPRISE, contractOrSpace: 'contract', userTag: 'USER', partyType: 'PARTY_B', ...given }) as Picking
const toPerson = (flags: Partial<InviteCandidate>) => ({ userId: 1, userName: '', nickName: '', ...flags })
const naturalMember = { inOpe: true, isInternal: true }

test.each<[string, Partial<InviteCandidate>, Partial<Picking>, Offer]>([
  ['invited to the space', { isOpeInviting: true }, space, { state: '已邀请' }],
  ['in the space', { inOpe: true }, space, { state: '已加入' }],
  ['in a contract only', { isExists: true }, space, { hasBox: true }],
  ['in the contract', { isExists: true }, project, { state: '已加入签约' }],
  ['in it and asked to a seat', { isExists: true, isInviteing: true }, organisation, { state: '已邀请' }],
  ['a friend outside the enterprise', {}, { ...friends, ...position }, { outsideOf: '企业' }],
  ['a friend who is an external member', naturalMember, { ...friends, ...position }, { refusal: expect.stringContaining('暂不支持') }],
  ['a natural person as a project\'s successor', { isInternal: true }, projectSuccessor, { hasBox: false }],
  ['a natural person as a project\'s member', naturalMember, project, { hasBox: true }],
  ['the same as its representative', naturalMember, { ...project, ...agent, ...friends }, { hasBox: false }],
  ['an outside friend as its representative', {}, { ...project, ...agent, ...friends }, { hasBox: true }],
  ['an outsider in party A\'s group', {}, { ...project, ...agent, type: ListType.PARTY_A_GROUP }, { hasBox: false }],
  ['a friend outside the organisation', {}, { ...organisation, ...friends, ...position }, { hasBox: true, outsideOf: '组织' }],
  ['a colleague who is in the organisation', { inOpe: true }, { ...organisation, ...position }, { hasBox: false }],
])('row: %s', (_, person, picking, offer) => {
  expect(getOffer(toPerson(person), toPicking(picking))).toEqual(offer)
})

test.each<[Partial<Picking>, string[]]>([
  [enterprise, ['(外部成员)']],
  [projectSuccessor, ['自然人身份不可选']],
  [{ ...project, ...agent }, ['外部成员', '自然人身份不可选']],
  [{ ...organisation, ...agent, ...friends }, []],
])('labels of a natural person in %j', (picking, labels) => {
  expect(getLabels(toPerson(naturalMember), toPicking(picking))).toEqual(labels)
})

test('the role line shows in an enterprise\'s own lists', () => {
  expect(getRoleLine(toPerson({ isManager: true, isAuthPerson: true }), toPicking({ source: '0' }))).toBe('治理人 | 授权人')
  expect(getRoleLine(toPerson({}), toPicking({ source: '8' }))).toBe('成员')
  expect(getRoleLine(toPerson({}), toPicking({ source: '8', ...friends }))).toBeUndefined()
})

test.each<[Partial<Picking>, Decision]>([
  [{ source: '10' }, 'send'],
  [{ source: '1', ...project }, 'send'],
  [{ source: '1', ...organisation }, 'chooseType'],
  [{ source: '11' }, 'chooseType'],
  [{ source: '0', ...organisation }, 'askMembers'],
  [projectSuccessor, 'askSuccessor'],
  [{ source: '8' }, 'handOver'],
  [{ source: '8', ...friends }, 'warn'],
  [{ source: '13', ...project, ...friends }, 'handOver'],
])('the button in %j: %s', (picking, decision) => {
  expect(getDecision(toPicking(picking))).toBe(decision)
})

test.each<[Partial<Picking>, number, string, string?]>([
  [{ ...project, type: ListType.PROJECT }, 2, '请选择想要邀请的项目成员 (1/3)', '最多可邀请2人参与项目合同签署'],
  [{ ...organisation, ...agent, type: ListType.ORGANISATION }, 1, '请选择想要邀请的组织代表', undefined],
  [{ ...space, ...friends, partyType: 'PARTY_S' }, 20, '向好友发送邀请二维码 (1/3)', undefined],
  [{ ...projectSuccessor, popupTile: '更换签约代表' }, 1, '更换签约代表', '新的签约代表仅能从您所在的企业成员中邀请'],
  [{ spaceType: '0', ...position }, 5, '请选择想要邀请的企业成员 (1/3)', '最多可邀请5人参与组织岗位合约签署'],
])('title and tip in %j', (picking, limit, title, tip) => {
  expect([getTitle(toPicking(picking), { chosen: 1, listed: 3, limit }), getTip(toPicking(picking), limit)]).toEqual([title, tip])
})
