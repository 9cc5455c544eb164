import type { ContractAmendCard, ContractModuleCard, DiscussFormCard, DiscussScoreCard, DiscussVoteCard, RuleAmendCard } from '@/api/cards'
import { MESSAGE_TYPE } from '@/common/enums'
import { enterGroup } from '../chats/groups.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { governorsChannelOf } from '../spaces/channels.ts'
import type { Ballot, ScoreOfDiscussion } from './records.ts'
import { Spaces } from '../spaces/spaces.ts'

const [gu, zhou, lin, wang] = [1, 2, 3, 4] as const
const everyone = [gu, zhou, lin, wang]
const minute = 60_000
const day = 24 * 60 * minute

const settled = [
  '消防通道按 6 米预留',
  '储能舱改用液冷方案',
  '由恒岳电气负责二次接线',
  '增加一次夜间联调',
  '监理例会改到每周二',
  '电缆沟改用预制盖板',
  '设备分两批进场',
  '备件库设在二号舱旁',
  '验收资料由双方共同签字',
  '值班改为四班三运转',
  '接入调度自动化系统',
]

/** A discussion with its votes, scores and forms, and a card of each kind in the chats where they are posted. */
export function seedDiscussions(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const space = world.table('spaces').find(({ name }) => name === '临港储能电站二期建设')!
  const node = spaces.nodes.find(({ spaceId }) => spaceId === space.id)!
  const now = Date.now()

  const say = (groupId: number, sendId: number, time: number, type: number, content: object | string) =>
    world.table('messages').add({ type, content: typeof content === 'string' ? content : JSON.stringify(content), sendId, groupId, sendTime: time })

  /* The discussion */

  const name = '并网验收方案议事'
  const group = world.table('groups').add({ name, headImageThumb: '' })
  for (const userId of everyone) enterGroup(api, userId, group.id, userId === gu)
  const channel = spaces.channels.add({ nodeId: node.id, spaceId: space.id, groupId: group.id, name, type: 6, subType: 0 })
  const { id: discussionId } = world.table('discussions').add({ id: 1, name, spaceId: space.id, groupId: group.id, channelId: channel.id, isEnded: false })

  function addVote(voteQuestion: string, createTime: number, expires: number, answers: Ballot['answers']) {
    const ballot = world.table('ballots').add({ spaceId: space.id, createTime, expires, voters: everyone, answers })
    const vote = world.table('discussionVotes').add({ discussionId, userId: zhou, createTime, voteId: ballot.id, voteQuestion })
    return { voteId: vote.id, spaceVoteId: ballot.id, voteQuestion, voteStatus: 0, voteOverTime: formatTime(expires) } satisfies DiscussVoteCard
  }
  function addScore(scoreQuestion: string, createTime: number, expires: number, scores: ScoreOfDiscussion['scores']) {
    const { id } = world.table('discussionScores').add({ discussionId, userId: lin, createTime, scoreQuestion, expires, voters: everyone, scores })
    return { scoreId: id, scoreQuestion, scoreStatus: 0, scoreOverTime: formatTime(expires) } satisfies DiscussScoreCard
  }
  function addForm(fileName: string, fileTemplateId: 0 | 1, createTime: number) {
    const { id } = world.table('discussionForms').add({ discussionId, userId: wang, createTime, fileName, fileTemplateId })
    return { formId: id, fileName, fileTemplateId } satisfies DiscussFormCard
  }

  for (const [i, question] of settled.entries()) {
    const time = now - (20 - i) * day
    addVote(question, time, time + 30 * minute, { [gu]: 1, [zhou]: 1, [lin]: i % 3 ? 1 : 2 })
  }
  const { TEXT, MSG_CARD_DISCUSS_VOTE, MSG_CARD_DISCUSS_SCORE, MSG_CARD_DISCUSS_FORM } = MESSAGE_TYPE
  const yesterday = now - day
  say(group.id, zhou, yesterday, TEXT, '并网验收还有几件事要定，我先发起投票。')
  say(group.id, zhou, yesterday + minute, MSG_CARD_DISCUSS_VOTE, addVote('验收前先做一次满功率试运行', yesterday, yesterday + 60 * minute, { [gu]: 1, [zhou]: 1, [wang]: 2 }))
  say(group.id, lin, yesterday + 5 * minute, MSG_CARD_DISCUSS_SCORE, addScore('储能区布置方案 V3', yesterday, yesterday + 90 * minute, { [gu]: 86, [zhou]: 91 }))
  say(group.id, wang, yesterday + 9 * minute, MSG_CARD_DISCUSS_FORM, addForm('电站收益权产品信息', 0, yesterday))
  say(group.id, zhou, now - 20 * minute, MSG_CARD_DISCUSS_VOTE, addVote('并网验收定在下周三上午', now - 20 * minute, now + 70 * minute, { [zhou]: 1 }))
  say(group.id, gu, now - 12 * minute, MSG_CARD_DISCUSS_SCORE, addScore('并网检测单位的服务', now - 12 * minute, now + 48 * minute, { [wang]: 78 }))
  say(group.id, wang, now - 6 * minute, MSG_CARD_DISCUSS_FORM, addForm('二期并网项目信息', 1, now - 6 * minute))

  /* Changed settings of the space */

  const governors = governorsChannelOf(api, node.id)
  for (const [changes, time, life] of [[3, yesterday, 60 * minute], [1, now - 30 * minute, 2 * day]] as const) {
    const vote = world.table('ballots').add({ spaceId: space.id, createTime: time, expires: time + life, voters: [gu], answers: {} })
    say(governors.groupId, gu, time, MESSAGE_TYPE.MSG_CARD_RULE_AMEND, {
      voteStatus: 0,
      spaceId: space.id,
      opeId: node.id,
      endTime: formatTime(vote.expires),
      voteId: vote.id,
      content: `共有${changes}项数字空间设置被修改`,
    } satisfies RuleAmendCard)
  }

  /* A signed contract that one party wanted to change */

  const contract = world.table('contracts').find(({ name }) => name === '储能电池采购合同')!
  const comment = (userId: number, content: string, updateTime: string) => {
    const { nickName, headImageUrl } = spaces.users.get(userId)!
    return { moduleId: contract.id * 10 + 1, content, userId, showNickName: nickName, headImage: headImageUrl, updateTime, moduleName: '签约主体' } satisfies ContractModuleCard
  }
  say(contract.groupId, zhou, yesterday, MESSAGE_TYPE.MSG_CARD_CONTRACT, comment(zhou, '乙方的开户行换了，请以最新的营业执照为准。', formatTime(yesterday - day).slice(5, 16)))
  say(contract.groupId, gu, yesterday + minute, MESSAGE_TYPE.MSG_CARD_CONTRACT, comment(gu, '收到#点赞; 查询地址 www.example.com/licence', ''))
  const agents = world.table('contractMembers').filter(row => row.contractId === contract.id && row.isAgent)
    .map(({ id, userId }) => ({ headImageUrl: spaces.users.get(userId)!.headImageUrl, id: userId, primaryId: id }))
  say(contract.groupId, wang, yesterday + 30 * minute, MESSAGE_TYPE.MSG_CARD_CONTRACT_AMEND, {
    currentContractId: contract.id,
    status: 'FAILED',
    confirmPartyas: [{ ...agents[0]!, partyaSts: 'FAILED' }],
    confirmPartybs: [{ ...agents[1]!, partybSts: 'APPROVED' }],
    expireTime: formatTime(now),
  } satisfies ContractAmendCard)
}
