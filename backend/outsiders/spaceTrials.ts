/*
 * Builds the trials for spaces, memberships, joining, tools, credentials, lower organisations,
 * bulletins, certification, equity and position rules. The inputs are put together from the demo's
 * records, and several rows share one object and add their own fields to it. Lookups in plain
 * inputs run while the list is built, so the demo's memberships and credentials must exist by
 * then. Inputs that need a fresh organisation are functions and found it when they are called.
 */
import { getAddressBookList } from '@/api/addressBook'
import { findEnterpriseAuth, submitEnterpriseAuth, updateEnterpriseAuth } from '@/api/authentication'
import * as bulletin from '@/api/bulletin'
import * as credential from '@/api/credential'
import * as equity from '@/api/equity'
import { getFinanceAuth, RightFlag } from '@/api/finance'
import { findProjectUnits, queryUser } from '@/api/invite'
import * as joining from '@/api/joining'
import * as lower from '@/api/lowerOrganisation'
import * as memberTool from '@/api/memberTool'
import { ActState } from '@/api/notice'
import { getPositionMembers } from '@/api/position'
import * as postRule from '@/api/postRule'
import { createSpace, getAllWorkUnits, getSpaceContent, getWorkUnits, hideSpace, SpaceType } from '@/api/space'
import { getSpaceCard } from '@/api/spaceCard'
import * as info from '@/api/spaceInfo'
import * as member from '@/api/spaceMember'
import { getHeldTools, getToolHolders, ToolCode } from '@/api/tool'
import * as workUnit from '@/api/workUnit'
import { validCredentialsOf } from '../credentials/credentials.ts'
import { Spaces } from '../spaces/spaces.ts'
import { foundSpace } from '../spaces/structure.ts'
import { placeOf, trial, type Scene, type Trial } from './trial.ts'

/** Spaces, their people, their structure and what they keep. */
export function spaceTrials({ api, demo }: Scene): Trial[] {
  const { gu, zhou, lin, chen } = demo.users
  const { storage, qiming, hengyue, alliance, shanghai, jiangsu, rejected, units } = demo.spaces
  // The pairing goes by position: storage is the project, qiming the enterprise, alliance the
  // organisation and shanghai the branch. Keep both sides in the same order, because the rows
  // below rely on these roles.
  const [project, enterprise, organisation, branch] = [placeOf(storage), placeOf(qiming), placeOf(alliance), placeOf(shanghai)]
  // Finds the id of a person's membership at one node, which is what `userRoleModify` and
  // `modifyInternal` take instead of a user id. It is called while the list is built, so zhou must
  // already be a member at the node of storage and chen at that of qiming. Without such a
  // membership, reading `id` throws and no list comes back.
  const membershipId = (userId: number, nodeId: number) => new Spaces(api).memberAt(userId, nodeId)!.id
  // The enterprise asks about an industry, so the input names both: the place from which zhou asks
  // and the industry whose members or spaces are wanted.
  const inIndustry = { ...enterprise, industryId: demo.platform.industries.energy.id }
  // Names the application by the id of its notice. `checkQrApplyJoin` sends it as it is, and
  // `answerQrApplyJoin` adds the answer to it.
  const applied = { businessGroup: demo.notices.application.id }
  // The same bulletin is read, modified and deleted by this input. Its history is asked for with
  // the same id, but under the name `noticeId`.
  const notice = { id: demo.spaceInfo.bulletins.safety.id }
  // Holds just the text, so it can be joined with a place to create a bulletin or with an id to
  // modify one.
  const noticeText = { title: '通知', sort: 1, content: '内容' }
  // The space and the person asked about. In the credential trials that use it, gu is the one who
  // asks and zhou the one who is looked up.
  const ofZhou = { spaceId: qiming.space.id, userId: zhou.id }
  // The two shares add up to the whole: 10 + 90 = 100. Change them together. Creating and
  // modifying send the same numbers.
  const ratio = { spaceId: qiming.space.id, employeeRatio: 10, enterpriseRatio: 90 }
  // The place is spread last, so its fields win over fields of the same name in the rejected
  // certification. Both submitting and updating send this input.
  const correction = { ...demo.authentication.rejected, ...placeOf(rejected) }

  // Founds another organisation under shanghai at each call, with gu as its founder, and returns
  // its place. The rename and the delete trial thus get one of their own, and neither depends on
  // what the other did to it. Pass the function itself or call it inside another one. A call
  // directly in the list would found the organisation during building.
  const foundLower = () => placeOf(foundSpace(api, { userId: gu.id, kind: SpaceType.ORGANISATION, name: '筹备组', parent: shanghai.node }))

  // An entry of `notFor` is a name, or a pair of a name and input fields for that person. In
  // `getMemberships`, for example, chen comes with the enterprise's `spaceId`, while lin asks
  // about the project. `secret` picks out of an answer what must not get out: for `getFinanceAuth`
  // whether some flag is GRANTED, for hengyue's certification the number and the name of the legal
  // person. It suits calls whose answer matters by its content and not just by being given.
  return [
    trial(getSpaceContent, 'lin', project),
    trial(getSpaceCard, 'lin', project),
    trial(hideSpace, 'lin', { id: project.spaceId }),
    trial(createSpace, 'gu', { ...organisation, spaceName: '浙江分会' }, { notFor: ['wang'] }),
    trial(getWorkUnits, 'lin', project),
    trial(getAllWorkUnits, 'lin', project),
    trial(findProjectUnits, 'lin', project),

    trial(member.getMemberships, 'lin', project, { notFor: [['chen', { spaceId: enterprise.spaceId }]] }),
    trial(member.getDistinctMembers, 'lin', project),
    trial(member.findSpaceMembers, 'lin', project, { notFor: ['wang'] }),
    trial(member.getSettledEnterprises, 'lin', project, { notFor: ['wang'] }),
    trial(member.getJoinedIndustries, 'zhou', enterprise),
    trial(member.getIndustryMembers, 'zhou', inIndustry, { notFor: ['lin'] }),
    trial(member.getIndustrySpaces, 'zhou', inIndustry, { notFor: ['lin'] }),
    trial(getAddressBookList, 'lin', project),
    trial(queryUser, 'lin', { ...project, selectType: 'SPACE' }),

    trial(joining.getUserIdentity, 'lin', project),
    trial(joining.inviteToSpace, 'gu', { ...project, userIdSet: [chen.id] }, { notFor: ['lin', 'wang', ['zhou', { opeId: units.electric.id }]] }),
    trial(joining.answerSpaceInvitation, 'zhao', { inviteId: demo.notices.invitationToZhao.id, result: joining.JoinAnswer.AGREE }, { notFor: ['gu'] }),
    trial(joining.checkQrApplyJoin, 'gu', applied, { notFor: ['lin'], secret: ({ state }) => state === ActState.ALLOWED }),
    trial(joining.answerQrApplyJoin, 'gu', { ...applied, result: joining.JoinAnswer.AGREE }, { notFor: ['zhao', 'zhou'] }),

    trial(memberTool.findToolMembers, 'gu', project, { notFor: ['lin'] }),
    trial(memberTool.getMemberCount, 'lin', project),
    trial(memberTool.getAgentInfo, 'gu', { partyId: units.electric.id, userId: lin.id }, { notFor: ['zhou'] }),
    trial(memberTool.findMemberChanges, 'zhou', enterprise, { notFor: ['lin', 'chen'] }),
    trial(memberTool.userRoleModify, 'gu', { memberId: membershipId(zhou.id, storage.node.id), roleKey: 'MANAGER' }, { notFor: ['zhou'] }),
    trial(memberTool.modifyInternal, 'gu', { id: membershipId(chen.id, qiming.node.id) }, { notFor: ['chen', 'zhou'] }),

    trial(getHeldTools, 'gu', enterprise),
    trial(getToolHolders, 'zhou', { ...enterprise, toolCode: ToolCode.ENTERPRISE_FINANCE_MGMT }),
    trial(getFinanceAuth, 'gu', enterprise, { notFor: ['chen'], secret: flags => Object.values(flags).includes(RightFlag.GRANTED) }),
    trial(credential.getMemberCredentialStats, 'gu', ofZhou),
    trial(credential.findCredentials, 'gu', { ...ofZhou, tabType: 'access' }),
    trial(credential.findOperationSpaces, 'gu', ofZhou),
    trial(credential.getCredential, 'zhou', { id: validCredentialsOf(api, zhou.id, qiming.space.id)[0]!.id }, { notFor: ['wang'] }),

    trial(lower.getUnsignedOrganisations, 'zhou', branch),
    trial(lower.renameUnsignedOrganisation, 'gu', () => ({ ...foundLower(), spaceName: '新名' }), { notFor: ['wang', 'lin'] }),
    trial(lower.deleteUnsignedOrganisation, 'gu', foundLower, { notFor: ['wang', 'lin'] }),
    trial(workUnit.getUnsignedWorkUnits, 'gu', project, { notFor: ['lin'] }),
    trial(workUnit.createWorkUnit, 'gu', { parentId: storage.node.id, proName: '新组' }, { notFor: ['zhou'] }),
    trial(workUnit.renameUnsignedWorkUnit, 'gu', { opeId: units.commerce.id, proName: '新名' }, { notFor: ['zhou'] }),
    trial(workUnit.deleteUnsignedWorkUnit, 'gu', { opeId: units.commerce.id }, { notFor: ['zhou'] }),

    trial(bulletin.getBulletins, 'lin', { spaceId: demo.spaceInfo.bulletins.safety.spaceId }),
    trial(bulletin.getBulletin, 'lin', notice),
    trial(bulletin.getBulletinHistory, 'lin', { noticeId: notice.id }),
    // 顾明远 governs the alliance, and is not in this branch of it.
    trial(bulletin.createBulletin, 'wang', { ...placeOf(jiangsu), ...noticeText }, { notFor: ['gu'] }),
    trial(bulletin.modifyBulletin, 'gu', { ...notice, ...noticeText }, { notFor: ['zhou'] }),
    trial(bulletin.deleteBulletin, 'gu', notice, { notFor: ['zhou'] }),

    trial(info.getLinkedEnterprises, 'wang', organisation),
    trial(info.saveOrgInfo, 'gu', { ...organisation, entName: '秘书处' }, { notFor: ['wang'] }),
    trial(info.saveCertifiedInfo, 'gu', { ...enterprise, address: '上海', spaceIntroduce: '简介' }, { notFor: ['zhou'] }),
    trial(info.saveUnverifiedInfo, 'gu', { ...placeOf(rejected), spaceIntroduce: '简介' }, { notFor: ['zhou'] }),
    trial(findEnterpriseAuth, 'zhou', enterprise, { notFor: ['lin', 'chen'] }),
    trial(findEnterpriseAuth, 'wang', placeOf(hengyue), { notFor: ['lin'], secret: ({ legalCertNo, legalRealName }) => [legalCertNo, legalRealName] }),
    trial(submitEnterpriseAuth, 'gu', correction, { notFor: ['zhou'] }),
    trial(updateEnterpriseAuth, 'gu', correction, { notFor: ['zhou'] }),

    trial(equity.getEquityItems, 'lin', project),
    trial(equity.getEquityAllocations, 'lin', { equityId: demo.equity.income.id }),
    trial(equity.createEquityItem, 'gu', { ...project, title: '广告位' }, { notFor: ['zhou'] }),
    trial(equity.deleteEquityItem, 'gu', { id: demo.equity.naming.id }, { notFor: ['zhou'] }),

    trial(getPositionMembers, 'gu', enterprise, { notFor: ['chen'] }),
    trial(postRule.getAdoptedRules, 'wang', { orgId: alliance.node.id }),
    trial(postRule.getRuleBase, 'wang', { orgId: alliance.node.id, postType: postRule.PositionType.ORGANISATION }),
    trial(postRule.adoptRules, 'gu', Object.values(demo.positions.rules).map(({ id }) => ({ did: '', orgId: alliance.node.id, ruleId: id })), { notFor: ['lin'] }),
    trial(postRule.getIncomeRatio, 'zhou', enterprise),
    trial(postRule.createIncomeRatio, 'gu', ratio, { notFor: ['chen'] }),
    trial(postRule.modifyIncomeRatio, 'gu', ratio, { notFor: ['chen'] }),
  ]
}
