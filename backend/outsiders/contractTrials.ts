/*
 * Pairs each contract call with the user who may send it, an input that works for him, and the
 * users who must get nothing from it. The records are looked up in the demo world when the list is
 * built, so a missing one breaks the whole list at once. Where something has to happen before a
 * call makes sense, a local function stands in place of the input: it brings the state about and
 * returns the input. Two of these functions build on each other, as a contract must be submitted
 * before anyone can sign it.
 */
import * as contract from '@/api/contract'
import * as member from '@/api/contractMember'
import * as modules from '@/api/contractModule'
import * as signing from '@/api/contractSigning'
import { getContractCredentials } from '@/api/credential'
import { answerContractInvitation, inviteToContract, queryContractUser } from '@/api/invite'
import { SpaceType } from '@/api/space'
import { modulesOf } from '../contracts/modules.ts'
import type { Contract } from '../contracts/records.ts'
import { pendingInvitationsOf } from '../contracts/subject.ts'
import { entriesOf, lastConfirmation } from '../signing/confirmations.ts'
import { signatoriesOf } from '../signing/provider.ts'
import { foundSpace } from '../spaces/structure.ts'
import { trial, type Scene, type Trial } from './trial.ts'

/** The other party can undo these steps, and then they must count again. The app asks the contract how it stands. */
const canBeUndone = { repeatDiffers: 'The contract is loaded again after a lost answer.' }

/** Contracts from their start to their signature. 周雅宁 may read the lower organisation's draft, but is not in it. */
export function contractTrials({ api, demo, as }: Scene): Trial[] {
  const { gu, zhou, lin, wang } = demo.users
  const { storage, qiming, alliance, units } = demo.spaces
  // Several contracts are needed because the calls apply at different points of a contract's life.
  // A confirmation is started on siteManager, answered on trainer, and fireSafety is handed to the
  // signing provider.
  const { purchase, testingGroup, testing, siteManager, editor, trainer, consultant, civilWorks, fireSafety, branch } = demo.contracts
  const signed = { id: purchase.id }
  // The calls don't agree on the name of the contract's id. Some take it as `id`, as in `signed`,
  // and others as `contractId`, so an input must be chosen by the call it goes to.
  const draft = { contractId: testingGroup.id }
  const ofProject = { sourceId: storage.node.id }
  // Gives both ids that the module calls take, and the result can be spread into a larger input.
  // The contract must have a module of the wanted type. If it has none, reading `id` throws while
  // the list is built, and not in a single trial.
  const inContract = ({ id }: Contract, wanted: modules.ModuleType) =>
    ({ contractId: id, moduleId: modulesOf(api, id).find(({ type }) => type === wanted)!.id })
  const text = inContract(testingGroup, 'CONTENT')
  // Goes from the first comment in the world back to its module. That way the module surely has a
  // comment to show, and the insider's answer isn't empty, which would fail his trial.
  const commented = api.world.table('contractModules').get(api.world.table('moduleComments').all()[0]!.moduleId)!
  const target = { targetName: '目标', timeLimitType: 'UNLIMITED', endDateStr: '' } as const
  // A confirmation is answered through the entry of one person, so the trial needs the entry that
  // belongs to 王启明. 顾明远 and 林嘉树 send the same entry id below and must not be able to answer for
  // him.
  const awaited = entriesOf(api, lastConfirmation(api, trainer.id, 'SIGN_CONFIRM')!).find(({ userId }) => userId === wang.id)!

  // Founds a new organisation under the alliance, to be party B of the contract. As the test calls
  // this before it takes its snapshot, the founding doesn't count as a change made by an outsider.
  function foundLower() {
    const { node } = foundSpace(api, { userId: gu.id, kind: SpaceType.ORGANISATION, name: '筹备组', parent: alliance.node })
    return { partyaId: alliance.node.id, partybId: node.id, contName: '共建合约' }
  }

  async function submit() {
    // Goes through the real call as 周雅宁, who is also the insider of that call's own trial. The
    // contract is thus submitted in the same way as in the app.
    await as.zhou(signing.submitToProvider, { contractId: fireSafety.id })
    return { id: fireSafety.id }
  }

  async function openSigning() {
    await submit()
    api.standIns.press('电子签章服务商', ({ id }) => id === fireSafety.id, '受理')
    // The signing address is asked for by the item of one signatory, not by the contract. This is
    // the item of 林嘉树, and 周雅宁 is refused with it although she submitted the contract.
    return { signatoryItemId: signatoriesOf(api, fireSafety.id).find(({ userId }) => userId === lin.id)!.id }
  }

  function grantAnew() {
    // Makes the credentials of 林嘉树 count as not yet announced, so that the call has something to
    // tell him. The first answer uses this up, which is why a repeat differs.
    for (const credential of api.world.table('credentials').filter(({ userId }) => userId === lin.id)) credential.isAnnounced = false
    return { contractId: purchase.id }
  }

  // A plain name in `notFor` sends the insider's own input. A pair overrides some of its fields.
  // In `startProjectContract`, 周雅宁 is tried twice: first with the storage project as party A, then
  // with `partyaId` replaced by the id of the grid unit and the rest unchanged.
  return [
    // Whoever has left still gets the empty frame of the contract. 陈思雨 is an external member of party A's enterprise.
    trial(contract.getContract, 'lin', signed, { notFor: ['chen'], secret: info => info.contractModuleList.map(module => module.moduleCommonResp) }),
    trial(contract.getContractBaseInfo, 'lin', signed, { secret: ({ groupId, groupName, sts }) => [groupId, groupName, sts] }),
    trial(contract.getContractBetween, 'lin', { partyaId: storage.node.id, partybId: units.electric.id }, { secret: ({ id }) => id }),
    trial(contract.getContractIdentity, 'lin', signed),
    trial(contract.findContractIdentity, 'lin', { ...signed, contractId: purchase.id }),
    trial(contract.getContractVersions, 'lin', signed),
    trial(contract.getContractVersion, 'lin', signed),
    trial(contract.findContracts, 'lin', ofProject, { notFor: ['chen'] }),
    trial(contract.findContractPage, 'lin', ofProject),
    trial(contract.findStageContracts, 'lin', ofProject),
    trial(contract.findStageContractPage, 'lin', ofProject),

    trial(contract.startOrganisationContract, 'gu', foundLower, { notFor: ['wang'] }),
    trial(contract.startProjectContract, 'gu', { partyaId: storage.node.id, partybId: units.commerce.id, contName: '合同' }, {
      notFor: ['zhou', ['zhou', { partyaId: units.grid.id }]],
    }),
    trial(contract.startEnterprisePosition, 'gu', { partyaId: qiming.node.id }, { notFor: ['chen'] }),
    trial(contract.startOrganisationPosition, 'gu', { partyaId: alliance.node.id }, { notFor: ['zhou'] }),

    trial(modules.getModuleData, 'zhou', { id: text.moduleId }),
    trial(modules.getSubject, 'zhou', { ...draft, moduleType: 'SUBJECT' }),
    trial(modules.saveBaseInfo, 'wang', { ...inContract(testingGroup, 'BASE_INFO'), contName: '新名' }, { notFor: ['zhou'] }),
    trial(modules.saveContent, 'wang', { ...text, content: '改' }, { notFor: ['zhou', ['zhou', { contractId: editor.id }]] }),
    trial(modules.saveCharter, 'wang', { ...inContract(testingGroup, 'CHARTER'), content: '改' }, { notFor: ['zhou'] }),
    trial(modules.saveOrgTargets, 'wang', { ...inContract(testingGroup, 'ORG_TARGET'), orgTargetRespList: [target] }, {
      notFor: ['zhou', ['zhou', { contractId: branch.id }]],
    }),
    trial(modules.savePostRules, 'gu', { ...inContract(editor, 'POST_RULE'), postRuleModuleList: [], showFlag: 'Y' }, { notFor: ['wang'] }),
    trial(modules.saveTools, 'gu', { ...inContract(testingGroup, 'TOOL'), toolRespListModule: [{ toolCode: 'CIRCLE_CREATE', selectedFlag: 'Y' }] }),
    trial(modules.getModuleComments, 'gu', { contractId: commented.contractId, moduleId: commented.id }),
    trial(modules.sendModuleComment, 'wang', { ...text, content: '好' }, { notFor: ['zhou', ['zhou', { contractId: editor.id }]] }),

    trial(queryContractUser, 'gu', { ...draft, selectType: 'PHONE', phoneNo: wang.phoneNo }),
    trial(inviteToContract, 'gu', { ...draft, partyType: 'PARTY_A', inviteType: 'ADD_MEMBER', userTag: 'USER', inviteItemReqList: [{ userId: zhou.id }] }, {
      notFor: ['wang', 'zhou'],
    }),
    trial(answerContractInvitation, 'gu', { id: pendingInvitationsOf(api, consultant.id)[0]!.id, result: 'APPROVED' }, { notFor: ['wang'] }),
    trial(member.changeContractRole, 'gu', { ...draft, sourceUserId: gu.id, changeType: 'AGENT_2_MEMBER' }, { notFor: ['wang'] }),
    trial(member.removeContractMember, 'gu', { contractId: purchase.id, userId: zhou.id, partyType: 'PARTY_A' }, { notFor: ['lin'] }),
    trial(member.quitContract, 'zhou', { contractId: purchase.id }),
    trial(member.disbandParty, 'gu', { contractId: testing.id, partyType: 'PARTY_A' }, { notFor: ['wang'] }),
    trial(member.disbandContract, 'gu', draft, { notFor: ['wang'] }),

    trial(signing.startConfirmation, 'gu', { contractId: siteManager.id }, { notFor: ['zhou'], ...canBeUndone }),
    trial(signing.startConfirmation, 'lin', { contractId: purchase.id, confirmType: 'REDIT_CONFIRM' }, { notFor: ['zhou'], ...canBeUndone }),
    trial(signing.getAmendmentVote, 'lin', { id: civilWorks.id }),
    trial(signing.getSigningVote, 'lin', { id: trainer.id }),
    trial(signing.answerConfirmation, 'wang', { confirmPartyId: awaited.id, sts: 'FAILED' }, { notFor: ['gu', 'lin'], ...canBeUndone }),
    trial(signing.returnToEditing, 'zhou', { contractId: fireSafety.id }, { notFor: ['lin', 'gu'], ...canBeUndone }),
    trial(signing.submitToProvider, 'zhou', { contractId: fireSafety.id }, { notFor: ['lin', 'gu'], ...canBeUndone }),
    trial(signing.getSignInfo, 'lin', submit),
    trial(signing.getSignUrl, 'lin', openSigning, { notFor: ['zhou'] }),
    trial(getContractCredentials, 'lin', grantAnew, { repeatDiffers: 'A new credential is announced only once.' }),
  ]
}
