/*
 * Gives the demo people recent invitations, applications, votes and other notices. Where a real
 * process exists, such as inviting or applying, it is run inside `happened`; elsewhere rows and
 * notices are added directly. Spaces, contracts, friend requests, ballots and discussions are
 * looked up in the world, so they must be seeded before. The closing loop sets the read state from
 * each notice's age and therefore has to come last.
 */
import type { ContractAmendCard } from '@/api/cards'
import { enums, MESSAGE_TYPE } from '@/common/enums'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { ContractMember } from '../contracts/records.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { Notice } from './records.ts'
import { askForAmendment } from '../contracts/contractCalls.ts'
import { inviteToContract } from '../invitations/inviteCalls.ts'
import { applyToJoin, inviteToSpace } from '../spaces/joining.ts'
import { sendNotice } from './notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { happened } from '../core/happened.ts'
import { seedNews } from './seedNews.ts'

/**
 * User ids, written out as numbers: they hold as long as the demo people are seeded under these
 * ids.
 */
const [gu, zhou, wang, zhao] = [1, 2, 4, 6] as const
const hour = 3600_000
/**
 * Turns a stored time into the hours that `happened` expects: a row created 7,200,000 ms ago gives
 * 2.
 */
const hoursSince = (time: number) => (Date.now() - time) / hour

/** What the demo people have heard of and been asked for lately. The oldest comes first. */
export function seedNotices(api: Api): void {
  seedNews(api)
  const { world } = api
  const spaces = new Spaces(api)
  // Names are matched exactly. A renamed space isn't noticed here but fails where its id is read.
  const findSpace = (name: string) => spaces.spaces.find(space => space.name === name)!
  // Takes the first node that belongs to the space, which is where invitations and applications
  // are directed.
  const nodeOf = (spaceName: string) => spaces.nodes.find(({ spaceId }) => spaceId === findSpace(spaceName).id)!
  const findContract = (name: string) => world.table('contracts').find(contract => contract.name === name)!

  const purchase = findContract('储能电池采购合同')
  // 216 hours ago, with the same notice for both people. The card needs the spaces of the two
  // parties, while the contract holds their nodes, hence the look-ups.
  happened(24 * 9, () => {
    for (const userId of [gu, wang]) {
      sendNotice(api, {
        userId,
        category: 'QYDT',
        templateType: 'QYWCC',
        title: '签约完成',
        content: `「${purchase.name}」已由双方签署，开始执行`,
        contentData: { id: purchase.id, partyaSpaceId: spaces.getNode(purchase.partyaId).spaceId, partybSpaceId: spaces.getNode(purchase.partybId).spaceId },
      })
    }
  })

  happened(50, () => inviteToSpace(api, gu, zhao, nodeOf('启明储能').id))
  happened(28, () => {
    // The space is founded in the same step as the invitation, which needs its new node. Industry
    // and regulation are borrowed from an existing space.
    const { node } = foundSpace(api, { userId: wang, kind: 1, name: '昆山储能电站运维', industryId: findSpace('恒岳电气').industryId, regulation: findSpace('恒岳电气').regulation })
    inviteToSpace(api, wang, gu, node.id)
  })
  happened(26, () => inviteToContract(api, wang, findContract('储能技术顾问岗位合约'), gu, { partyType: 'PARTY_B', userTag: 'AGENT' }))
  happened(20, () => inviteToContract(api, zhou, findContract('施工监理委托合同'), gu, { partyType: 'PARTY_A', userTag: 'USER' }))

  happened(5, () => {
    // The task is added as a row first because the notice's data refers to its id.
    const task = world.table('tasks').add({ name: '首批电芯到货检验', contractId: purchase.id, executorIds: [zhou], checkerIds: [gu], editStatus: 2, checkStatus: 1 })
    const contentData = { id: task.id, taskType: 1, contractId: purchase.id }
    sendNotice(api, { userId: gu, category: 'XXTZ', templateType: 'TSSIP', title: '任务待验收', content: `周雅宁提交了任务「${task.name}」，请验收`, contentData })
  })

  // These requests are already in the world and lack their notice. `businessGroup` ties the notice
  // to the request, so that settling or ending the matter can find it.
  for (const request of world.table('friendRequests').filter(({ status }) => status === enums.REQUEST_STATUS.PENDING)) {
    const content = `${request.sendNickName}申请成为您的好友`
    happened(3, () => sendNotice(api, { userId: request.recvId, category: 'HYGX', templateType: 'SHHYS', title: '好友申请', content, businessGroup: request.id }))
  }
  happened(2, () => applyToJoin(api, zhao, nodeOf('临港储能电站二期建设').id))
  happened(1, seedAmendment)
  happened(0.5, seedRoleVote)
  // Not wrapped in `happened` here: inside, each notice is dated by the vote, score or form it
  // belongs to.
  seedSettingsVotes()
  seedDiscussionNotices()
  // Covers the notices added by other seeds as well, and overwrites whatever they had. One from 26
  // hours ago becomes read, one from 20 hours ago stays unread.
  for (const notice of world.table('notices').all()) notice.isRead = hoursSince(notice.createTime) > 24

  function seedAmendment() {
    const contract = findContract('土建施工总承包合同')
    // Relies on the table's order: the contract's first member row is taken as party A and the
    // second as party B.
    const [partyA, partyB] = world.table('contractMembers').filter(row => row.contractId === contract.id)
    // Party B asks, which is why the card below shows B as approved and A as pending. The returned
    // deadline is reused so that card and request agree.
    const { expires } = askForAmendment(api, contract, partyB!)
    // `id` is the user and `primaryId` the membership row; the two are easily swapped.
    const toParty = ({ id, userId }: ContractMember) => ({ headImageUrl: spaces.users.get(userId)!.headImageUrl, id: userId, primaryId: id })
    const content = JSON.stringify({
      currentContractId: contract.id,
      status: 'PROCESSING',
      confirmPartyas: [{ ...toParty(partyA!), partyaSts: 'PENDING' }],
      confirmPartybs: [{ ...toParty(partyB!), partybSts: 'APPROVED' }],
      expireTime: formatTime(expires),
    } satisfies ContractAmendCard)
    world.table('messages').add({ type: MESSAGE_TYPE.MSG_CARD_CONTRACT_AMEND, content, sendId: wang, groupId: contract.groupId, sendTime: Date.now() })
  }

  function seedRoleVote() {
    const { id: nodeId, spaceId, name } = nodeOf('临港储能电站二期建设')
    // Nobody has answered yet and 72 hours remain. The vote is added before its notice, whose
    // `businessGroup` is the vote's id.
    const vote = world.table('roleVotes').add({ nodeId, targetId: zhou, answers: {}, expires: Date.now() + 72 * hour })
    const { nickName, headImageUrl } = spaces.users.get(zhou)!
    sendNotice(api, {
      userId: gu,
      category: 'DBTP',
      templateType: 'TPZLR',
      title: '任命治理人投票',
      content: `「${name}」发起投票：任命${nickName}为治理人`,
      businessGroup: vote.id,
      contentData: { nickName, headImageUrl, spaceId },
    })
  }

  function seedSettingsVotes() {
    const { id: opeId, spaceId, name } = nodeOf('临港储能电站二期建设')
    // A discussion's vote has a ballot too. Leaving those out keeps them from being announced as
    // settings votes here and once more as discussion votes below.
    const discussed = new Set(world.table('discussionVotes').all().map(({ voteId }) => voteId))
    // Just the first voter of a ballot is told; the others get no notice from this loop.
    for (const { id, voters: [userId], createTime } of world.table('ballots').filter(ballot => !discussed.has(ballot.id))) {
      happened(hoursSince(createTime), () => sendNotice(api, {
        userId: userId!,
        category: 'DBTP',
        templateType: 'KJSZXG',
        title: '空间设置修改投票',
        content: `「${name}」的设置有修改，请投票`,
        businessGroup: id,
        contentData: { id: spaceId, opeId, rootOpeId: opeId, spaceType: 1, spaceName: name, isModify: 1 },
      }))
    }
  }

  /** Everyone but the asker is asked. */
  function seedDiscussionNotices() {
    // The votes, scores and forms below are presented as belonging to the first discussion, so at
    // least one has to exist.
    const { id: discussionId, spaceId, name } = world.table('discussions').all()[0]!
    const place = { discussionId, spaceId, spaceType: '项目' }
    type Question = Pick<Notice, 'category' | 'templateType' | 'title' | 'content' | 'contentData'>
    // Dates the question by the row's own creation time, so the notice is as old as what it asks
    // about.
    const ask = ({ userId: askerId, createTime }: { userId: number, createTime: number }, question: Question) => happened(hoursSince(createTime), () => {
      // If one of these three asked, the other two get a notice; if someone else did, all three
      // do.
      for (const userId of [gu, zhou, wang]) if (userId !== askerId) sendNotice(api, { userId, ...question })
    })
    // Takes the last two votes in the table; earlier ones are left without a notice.
    for (const vote of world.table('discussionVotes').all().slice(-2)) {
      const { id, voteId, voteQuestion } = vote
      // A vote's deadline is kept on its ballot, whereas a score below carries its own.
      const overTime = formatTime(world.table('ballots').get(voteId)!.expires)
      const contentData = { ...place, discussionVoteId: id, voteId, voteQuestion, overTime }
      ask(vote, { category: 'DBTP', templateType: 'TPYISH', title: '议事投票', content: `「${name}」邀请您投票`, contentData })
    }
    for (const score of world.table('discussionScores').all()) {
      const contentData = { ...place, discussionScoreId: score.id, scoreQuestion: score.scoreQuestion, overTime: formatTime(score.expires) }
      ask(score, { category: 'DBPF', templateType: 'PFFQYS', title: '议事评分', content: `「${name}」邀请您评分`, contentData })
    }
    for (const form of world.table('discussionForms').all()) {
      const contentData = { ...place, discussionFileId: form.id, fileName: form.fileName, fileTemplateId: form.fileTemplateId }
      ask(form, { category: 'BDXZ', templateType: 'CRYSBD', title: '表单协作', content: `「${name}」邀请您填写表单`, contentData })
    }
  }
}
