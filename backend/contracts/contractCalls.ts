/*
 * Registers the calls that list, show, comment on and vote about contracts, and exports helpers
 * for creating, finding and counting them. Listing, detail and comment calls test visibility
 * before they answer, while identity and voting calls look for the user's own contractMembers row.
 * A contract's stage and a vote's result are worked out at each reading and not stored. An
 * amendment runs from the initiate call through askForAmendment to handleVote, where the approval
 * that completes the vote puts the contract back to EDITING.
 */
import type { OrgTarget, Party } from '@/api/contract'
import { enums } from '@/common/enums'
import { enterGroup } from '../chats/groups.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Confirmation, Contract, ContractMember, ModuleComment } from './records.ts'
import type { Node } from '../spaces/records.ts'
import type { User } from '../users/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { sendNotice } from '../notices/notices.ts'

/**
 * On a signed contract these mean that it is being amended; an unsigned one never gets as far as
 * this list.
 */
const signing = ['EDITING', 'SIGN_CONFIRMING', 'PRE_SIGN', 'START_SIGN', 'SIGNING', 'CONFIRMING']
/**
 * In milliseconds, as it is added to Date.now().
 */
const confirmationLife = 24 * 3600_000

/**
 * The order of the tests decides: a signed contract with sts EDITING is in RE_EDIT even if isDone
 * is set or due has passed. The due time matters only once the other tests have failed, and is a
 * timestamp in milliseconds.
 */
function stageOf({ isSigned, isDone, sts, due }: Contract): keyof typeof enums.CONTRACT_STATUS_830 {
  if (!isSigned) return 'EDITING'
  if (signing.includes(sts)) return 'RE_EDIT'
  if (isDone) return 'COMPLETE'
  return due < Date.now() ? 'OVERDUE' : 'EXECUTION'
}

/**
 * The contract id may come straight from a route as text, so '12' finds contract 12. An undefined
 * id becomes NaN, which equals nothing, and the result is undefined.
 */
export const findContractMember = ({ world }: Api, contractId: unknown, userId: number): ContractMember | undefined =>
  world.table('contractMembers').find(row => row.contractId === Number(contractId) && row.userId === userId)

/** A contract with the group in which its people talk. */
export function addContract(api: Api, fields: Omit<Contract, 'id' | 'groupId' | 'channelId'>, people: Omit<ContractMember, 'id' | 'contractId'>[]): Contract {
  const { world } = api
  // The group comes first because the contract row stores its id, and the member rows in turn need
  // the id of the contract.
  const groupId = world.table('groups').add({ name: fields.name, headImageThumb: '' }).id
  const contract = world.table('contracts').add({ ...fields, groupId, channelId: world.takeId() })
  for (const person of people) {
    world.table('contractMembers').add({ contractId: contract.id, ...person })
    enterGroup(api, person.userId, groupId)
  }
  return contract
}

/**
 * The two counts differ in scope: the first takes signed contracts from the whole tree of the
 * node, the second takes CONT_ORG contracts with exactly this node as party A, signed or not.
 */
export function countContracts({ world }: Api, node: Node) {
  const all = world.table('contracts')
  return {
    contractCount: all.filter(({ isSigned, sourceId }) => isSigned && world.table('nodes').get(sourceId)?.rootId === node.rootId).length,
    lowerContractCount: all.filter(({ type, partyaId }) => type === 'CONT_ORG' && partyaId === node.id).length,
  }
}

/**
 * The contract's id is added to a copy of each post, so the stored posts stay as they are. A
 * contract without posts adds nothing.
 */
export const postsOf = ({ world }: Api, spaceId: number) => world.table('contracts')
  .filter(({ isSigned, sourceId }) => isSigned && world.table('nodes').get(sourceId)?.spaceId === spaceId)
  .flatMap(({ id, posts = [] }) => posts.map(post => ({ ...post, contractId: id })))

/** Whoever asks has agreed; the other representatives find it in their message centre. */
export function askForAmendment(api: Api, contract: Contract, { party, userId: byId }: ContractMember, type = 'REDIT_CONFIRM'): Confirmation {
  const { world } = api
  // There is one answer per party, not per person. The computed key stands last to override its
  // PENDING: when party B asks, the answers start as PARTY_A PENDING and PARTY_B APPROVED.
  const confirmation = world.table('confirmations').add({
    contractId: contract.id,
    type,
    expires: Date.now() + confirmationLife,
    answers: { PARTY_A: 'PENDING', PARTY_B: 'PENDING', [party]: 'APPROVED' },
  })
  const { nickName } = world.table('users').get(byId)!
  // Further representatives on the asker's own side get no notice, since their party has already
  // answered.
  for (const { userId } of world.table('contractMembers').filter(row => row.contractId === contract.id && row.isAgent && row.party !== party)) {
    sendNotice(api, {
      userId,
      category: 'DBQY',
      templateType: 'QYSHXG',
      title: '改约申请',
      content: `${nickName}申请修改「${contract.name}」，请在频道中答复`,
      businessGroup: confirmation.id,
      contentData: { id: contract.id, contractId: contract.id },
      expTime: confirmation.expires,
    })
  }
  return confirmation
}

export function contractCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const contracts = world.table('contracts')
  const members = world.table('contractMembers')
  const confirmations = world.table('confirmations')
  const comments = world.table('moduleComments')
  const invitations = world.table('contractInvitations')

  const memberOf = (user: User, contractId: unknown) => findContractMember(api, contractId, user.id)
  function getContract(id: unknown): Contract {
    const contract = contracts.get(id)
    if (!contract) throw new Refusal('合约不存在')
    return contract
  }

  const day = 24 * 3600_000
  // A begun day counts as remaining, and a past end gives 0. With a period of 30 days and 19.5
  // days to go, remainDay is 20 and allDay is 30. Without a period both are 0. The period itself
  // is left out of the answer.
  const toTarget = ({ period: [start, end] = [0, 0], ...target }: NonNullable<Contract['targets']>[number]): OrgTarget =>
    ({ ...target, remainDay: Math.max(0, Math.ceil((end - Date.now()) / day)), allDay: Math.round((end - start) / day) })
  const toListItem = (user: User, contract: Contract) => ({
    id: contract.id,
    contName: contract.name,
    contType: contract.type,
    groupId: contract.groupId,
    channelId: contract.channelId,
    joined: memberOf(user, contract.id) ? 'Y' : 'N',
    sts: contract.sts,
    stageSts: stageOf(contract),
    signedFlag: contract.isSigned ? 'Y' : 'N',
    contractModuleList: contract.targets ? [{ moduleType: 'ORG_TARGET', moduleCommonResp: { orgTargetRespList: contract.targets.map(toTarget) } }] : [],
  })

  /** Whoever belongs to a tree or to a party sees its contracts, and whoever was asked into one. */
  function isVisible(user: User, { id, sourceId, partyaId, partybId }: Contract) {
    // The three nodes may share a space, and a node that isn't found adds only undefined.
    const spaceIds = new Set([sourceId, partyaId, partybId].map(nodeId => spaces.nodes.get(nodeId)?.spaceId))
    const isInvited = !!invitations.find(row => row.contractId === id && row.userId === user.id)
    // One membership row in one of these spaces is enough, whatever its role.
    return isInvited || !!memberOf(user, id) || spaces.memberships.all().some(row => row.userId === user.id && spaceIds.has(row.spaceId))
  }

  // Each filter field that is empty or absent lets everything through, and those given must all
  // hold. unionPartyEntIds accepts a match on either side, and a signedFlag other than 'Y' asks
  // for unsigned contracts.
  function findContracts(user: User, filter: Record<string, any>) {
    // Filtering by source compares roots, so a node deep in a tree finds the contracts of the
    // whole tree.
    const rootOf = (nodeId: unknown) => spaces.nodes.get(nodeId)?.rootId
    return contracts.filter(contract => isVisible(user, contract)
      && (!filter.contType || contract.type === filter.contType)
      && (!filter.sourceId || rootOf(contract.sourceId) === rootOf(filter.sourceId))
      && (!filter.partyaId || contract.partyaId === Number(filter.partyaId))
      && (!filter.partybId || contract.partybId === Number(filter.partybId))
      && (!filter.unionPartyEntIds?.length || filter.unionPartyEntIds.some((id: unknown) => [contract.partyaId, contract.partybId].includes(Number(id))))
      && (!filter.stsList?.length || filter.stsList.includes(contract.sts))
      && (!filter.signedFlag || (filter.signedFlag === 'Y') === contract.isSigned)
      && (!filter.stageSts || stageOf(contract) === filter.stageSts)
      && (filter.myselfFlag !== 'Y' || !!memberOf(user, contract.id)))
      .map(contract => toListItem(user, contract))
  }

  api.post('/zanth-contract/app/contract/listWithStage', ({ user, body }) => findContracts(user, body))
  api.post('/zanth-contract/app/contract/pageWithStage', ({ user, body }) => pageOf(findContracts(user, body), body))

  api.get('/zanth-contract/app/contract/baseInfo/:id', ({ user, params }) => {
    const contract = contracts.get(params.id)
    const isMember = memberOf(user, params.id) ? 'Y' : 'N'
    // A missing contract is an ordinary answer here, not a Refusal, so the caller can ask whether
    // it exists.
    if (!contract) return { isUserInContract: isMember, isContractExists: 'N', allowEnterContract: 'N' }
    const { id, groupId, name, channelId, sts, type, isSigned } = contract
    return {
      id,
      groupId,
      groupName: name,
      channelId,
      sts,
      contType: type,
      signedFlag: isSigned ? 'Y' : 'N',
      isUserInContract: isMember,
      isContractExists: 'Y',
      allowEnterContract: isMember,
    }
  })

  const titleOf = (nodeId: number) => spaces.nodes.get(nodeId)?.name ?? ''

  /** A module's id is that of its contract with a digit behind it. */
  const contractOfModule = (moduleId: unknown) => Math.floor(Number(moduleId) / 10)
  // Contract 42 gets module 421, and contractOfModule turns 421 back into 42 by dropping the last
  // digit. The number added must stay between 0 and 9, or the id would lead to another contract.
  const modulesOf = ({ id, partyaId, partybId }: Contract) => [
    { id: id * 10 + 1, moduleType: 'SUBJECT', title: '签约主体', showFlag: 'Y', moduleCommonResp: { partyaTitle: titleOf(partyaId), partybTitle: titleOf(partybId) } },
  ]

  function getVisible(user: User, id: unknown): Contract {
    const contract = getContract(id)
    if (!isVisible(user, contract)) throw new Refusal('您无权查看该合约')
    return contract
  }

  // The spread comes first so that contractModuleList from modulesOf replaces the target list that
  // toListItem puts under the same key.
  function toContract(user: User, id: unknown) {
    const contract = getVisible(user, id)
    return {
      ...toListItem(user, contract),
      sourceId: contract.sourceId,
      partyaId: contract.partyaId,
      partyaEntId: contract.partyaId,
      partyaSpaceId: spaces.nodes.get(contract.partyaId)?.spaceId,
      partybId: contract.partybId,
      partybEntId: contract.partybId,
      partybSpaceId: spaces.nodes.get(contract.partybId)?.spaceId,
      channelInfo: { id: contract.channelId, groupId: contract.groupId, channelName: contract.name },
      contractModuleList: modulesOf(contract),
    }
  }
  api.get('/zanth-contract/app/contract/info/:id', ({ user, params }) => toContract(user, params.id))
  api.post('/zanth-contract/app/contract/his/info', ({ user, body }) => toContract(user, body.id))

  api.get('/zanth-contract/app/contract-module/info/:id', ({ user, params }) => {
    // The exact comparison is needed because several ids lead to one contract: 427 also yields
    // contract 42, but no module has that id, so it is refused.
    const module = modulesOf(getVisible(user, contractOfModule(params.id))).find(({ id }) => id === Number(params.id))
    if (!module) throw new Refusal('合约组件不存在')
    // The module's own data goes to the top level of the answer, and its description stays nested
    // under contractModuleResp.
    const { moduleCommonResp, ...contractModuleResp } = module
    return { ...moduleCommonResp, contractModuleResp, showFlag: module.showFlag, completeFlag: 'Y' }
  })

  // Name and picture are looked up at each reading, so old comments show the writer's present
  // ones. The writer's user row must still exist.
  const toComment = ({ userId, ...comment }: ModuleComment) => {
    const { nickName: showNickName, headImageUrl: headImage } = world.table('users').get(userId)!
    return { ...comment, userId, showNickName, headImage }
  }
  api.post('/zanth-contract/app/contract-module-chat/sendMsg', ({ user, body: { moduleId, content } }) => {
    // Called for its refusal alone; it has to come before the comment is stored.
    getVisible(user, contractOfModule(moduleId))
    return toComment(comments.add({ moduleId: Number(moduleId), userId: user.id, content: String(content) }))
  })
  api.get('/zanth-contract/app/contract-module-chat/pageList', ({ user, query }) => {
    getVisible(user, contractOfModule(query.moduleId))
    // Query values arrive as text, while moduleId is stored as a number.
    const rows = comments.filter(({ moduleId }) => moduleId === Number(query.moduleId))
    return pageOf(rows.map(toComment), { current: Number(query.current), pageSize: Number(query.pageSize) })
  })

  api.get('/zanth-contract/app/contract/identityInfo/:id', ({ user, params }) => {
    // Being able to see the contract isn't enough here, as the answer describes the user's place
    // in it.
    const member = memberOf(user, params.id)
    if (!member) throw new Refusal('您不在该合约内')
    const { groupId, channelId } = getContract(params.id)
    // The real name gives way to the nickname when empty. An initiating representative of party A
    // gets the tags INITIATOR, AGENT, PARTY_A; an ordinary member of party B gets USER, PARTY_B,
    // as filter drops the unset initiator tag.
    return {
      id: user.id,
      userId: user.id,
      nickName: user.realName || user.nickName,
      headImageUrl: user.headImageUrl,
      userName: user.realName || user.nickName,
      showContractName: user.realName || user.nickName,
      headImage: user.headImageUrl,
      partyType: member.party,
      memberTagList: [member.isInitiator && 'INITIATOR', member.isAgent ? 'AGENT' : 'USER', member.party].filter(Boolean),
      groupId,
      channelId,
    }
  })

  /* Confirmations */

  const agentsOf = (contractId: number, party: Party) => members.filter(row => row.contractId === contractId && row.party === party && row.isAgent)

  // One FAILED outweighs everything, and full approval outlasts the expiry. With party A APPROVED
  // and party B PENDING the result is PROCESSING until expires has passed, then TIMEOUT.
  function toVote({ contractId, expires, answers }: Confirmation) {
    const given = Object.values(answers)
    const isOver = expires < Date.now()
    // The representatives are those of the moment, not those at the time of asking. The outer id
    // is that of the contractMembers row, which handleVote expects back as confirmPartyId.
    const toParty = (party: Party) => agentsOf(contractId, party).map(({ id, userId }) => {
      const user = spaces.users.get(userId)!
      return { id, moduleUserInfoResp: { id: user.id, headImageUrl: user.headImageUrl, showContractName: user.realName } }
    })
    return {
      sts: given.includes('FAILED') ? 'FAILED' : given.every(answer => answer === 'APPROVED') ? 'APPROVED' : isOver ? 'TIMEOUT' : 'PROCESSING',
      partyaSts: answers.PARTY_A,
      partybSts: answers.PARTY_B,
      expireTime: new Date(expires).toISOString(),
      confirmPartyaList: toParty('PARTY_A'),
      confirmPartybList: toParty('PARTY_B'),
    }
  }

  api.post('/zanth-contract/app/contract-confirm/initiate', ({ user, body }) => {
    const contract = getContract(body.contractId)
    const member = memberOf(user, contract.id)
    if (!member?.isAgent) throw new Refusal('抱歉，只有参与各方签约代表才可以发起改约')
    // The last row added counts as the current one. A contract's first request finds none and goes
    // ahead.
    const running = confirmations.filter(row => row.contractId === contract.id).at(-1)
    // A failed, approved or timed-out request doesn't block a new one.
    if (running && toVote(running).sts === 'PROCESSING') throw new Refusal('已有进行中的改约申请')
    askForAmendment(api, contract, member, String(body.confirmType))
  })

  api.get('/zanth-contract/app/contract-confirm/voteInfo/:id', ({ user, params }) => {
    // The latest confirmation is shown even after it has been decided or has run out.
    const confirmation = confirmations.filter(row => row.contractId === Number(params.id)).at(-1)
    if (!confirmation || !memberOf(user, params.id)) throw new Refusal('没有进行中的确认')
    return toVote(confirmation)
  })

  api.post('/zanth-contract/app/contract-confirm/handleVote', ({ user, body }) => {
    const member = members.get(body.confirmPartyId)
    const confirmation = member && confirmations.filter(row => row.contractId === member.contractId).at(-1)
    // Knowing a row's id doesn't let anyone vote for another person: the row must belong to the
    // user and be a representative's.
    if (!member || member.userId !== user.id || !member.isAgent) throw new Refusal('抱歉，您无权进行该操作')
    // Tested before the answer is written, so a late vote can't revive a request that has failed
    // or run out.
    if (!confirmation || toVote(confirmation).sts !== 'PROCESSING') throw new Refusal('该申请已结束')
    // Whatever isn't APPROVED counts as a rejection. While the vote is open, a party's new answer
    // replaces its earlier one.
    confirmation.answers[member.party] = body.sts === 'APPROVED' ? 'APPROVED' : 'FAILED'
    // Worked out again with the new answer in place. If party A had approved and party B now does,
    // sts becomes EDITING, and stageOf reports a signed contract as RE_EDIT.
    if (toVote(confirmation).sts === 'APPROVED') getContract(member.contractId).sts = 'EDITING'
    return true
  })
}
