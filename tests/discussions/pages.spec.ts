import type { Page } from '@playwright/test'
import type { Demo } from '../../backend/demo/index'
import { ChannelSubType, ChannelType } from '../../src/api/channel'
import { testPage } from '../samples'
import { openConsultingChat } from './steps'

const tap = (...names: (string | RegExp)[]) => async (phone: Page) => {
  for (const name of names) {
    const controls = phone.getByRole('button', { name, exact: true }).or(phone.getByRole('radio', { name, exact: true }))
    await controls.last().tap()
  }
}

const inDiscussion = ({ discussions: { gridAcceptance: { id, channelId, groupId } } }: Demo) => ({ query: { discussionId: id, channelId, groupId } })

testPage('pages/discussion/discussion', ({ demo }) => ({ space: demo.spaces.storage.space.id, shows: '备品备件清单核对' }))
testPage('pages/discussion/add-discussion', ({ demo }) => ({ space: demo.spaces.storage.space.id, shows: '暂未添加任何议事成员' }))
testPage('pages/discussion/add-discussion', 'chosen', ({ demo }) =>
  ({ space: demo.spaces.storage.space.id, act: tap('添加议事成员', /全选/, '确定'), shows: '发起人' }))
testPage('pages/discussion/meeting-documents', ({ demo }) => ({ ...inDiscussion(demo), shows: '电站收益权产品信息' }))

testPage('pages/discussion/vote/initiate-voting', ({ demo }) => ({ ...inDiscussion(demo), shows: '暂未添加任何成员' }))
testPage('pages/discussion/vote/initiate-voting', 'picker', ({ demo }) => ({ ...inDiscussion(demo), act: tap('添加成员'), shows: '选择参与投票的成员(1/4)' }))
const voteQuery = ({ tool, vote }: Demo['discussions']['runningVote']) => ({ id: tool.id, voteId: vote.id })
testPage('pages/discussion/vote/voting-details', ({ demo }) => ({ query: voteQuery(demo.discussions.runningVote), shows: /距离投票结束： \d+:\d\d:\d\d/ }))
testPage('pages/discussion/vote/voting-details', 'ended', ({ demo }) => ({ query: voteQuery(demo.discussions.passedVote), shows: '本次投票结果：通过' }))

testPage('pages/discussion/score/initiate-rating', ({ demo }) => ({ ...inDiscussion(demo), act: tap('添加成员', /全选/, '确定'), shows: '已选择' }))
testPage('pages/discussion/score/rating-details', ({ demo }) => ({ query: { id: demo.discussions.runningScore.id }, shows: '去评分' }))
testPage('pages/discussion/score/rating-details', 'ended', ({ demo }) => ({ query: { id: demo.discussions.endedScore.id }, shows: '综合评分' }))
testPage('pages/discussion/score/score-assessment', ({ demo }) =>
  ({ query: { id: demo.discussions.runningScore.id }, act: tap('3分：符合政策但特色不足', '项目业态的评价标准'), shows: '1/23' }))
testPage('pages/discussion/score/score-assessment', 'filed', ({ demo: { discussions: { endedScore } } }) =>
  ({ query: { id: endedScore.id, userId: endedScore.scorers[1]!.id }, shows: '周雅宁' }))

testPage('pages/discussion/form/create-form', ({ demo }) => ({ ...inDiscussion(demo), act: tap(/项目信息收集表/), shows: '已选择' }))
testPage('pages/discussion/form/financial-product-form', ({ demo }) => ({ query: { formId: demo.discussions.productForm.id }, shows: '14. 其他说明' }))
testPage('pages/discussion/form/project-info-form', ({ demo }) =>
  ({ as: '王启明', query: { formId: demo.discussions.projectForm.id }, shows: '提报人信息' }))

testPage('pages/group/yishi-members', ({ demo }) => ({ ...inDiscussion(demo), shows: '结束议事' }))
// One of the four in the discussion is only a temporary member of the project, and isn't offered.
testPage('pages/group/yishi-members', 'picker', ({ demo }) => ({ ...inDiscussion(demo), act: tap('添加成员'), shows: '选择参与议事的成员(3/3)' }))
testPage('pages/group/yishi-members', 'end', ({ demo }) => ({ ...inDiscussion(demo), act: tap('结束议事'), shows: '是否确认结束此次议事' }))
testPage('pages/group/channel-all-member', ({ demo: { channels: { safety } } }) =>
  ({ query: { groupId: safety.groupId, channelID: safety.id, subType: ChannelSubType.CUSTOM }, shows: '林嘉树' }))
testPage('pages/group/group-manager', ({ demo }) => ({ query: { id: demo.chats.weeklyMeeting.id }, shows: '群主' }))

testPage('pages/group/biz-circle-member', ({ api }) =>
  ({ query: { id: api.world.table('groups').find(({ name }) => name === '冷链园区项目咨询-陈思雨')!.id }, shows: '发起人' }))
testPage('pages/group/zixun-members', {
  from: { path: 'pages/chat/chat' },
  act: phone => openConsultingChat(phone).then(() => tap('成员')(phone)),
  shows: '解散频道',
})

const placeOf = ({ space, node }: Demo['spaces']['storage']) => ({ spaceId: space.id, spaceType: space.kind, opeId: node.id, rootOpeId: node.rootId })
const channelsOf = (demo: Demo) => ({ ...placeOf(demo.spaces.storage), type: ChannelType.SPACE })
const settingsOf = (demo: Demo) => ({ ...channelsOf(demo), id: demo.channels.safety.id, channelName: demo.channels.safety.name })

testPage('pages/space-details/space-channel', ({ demo }) => ({ query: { ...channelsOf(demo), isChannel: 1, isAdmin: true }, shows: '竣工资料归档' }))
testPage('pages/space-details/space-channel', 'work-groups', ({ demo }) => ({ query: channelsOf(demo), shows: demo.spaces.units.electric.name }))
testPage('pages/space-details/communication-channel', ({ demo }) =>
  ({ query: { ...placeOf(demo.spaces.storage), type: ChannelType.DISCUSSION }, shows: '并网验收方案议事' }))
testPage('pages/space-details/communication-channel', 'positions', ({ demo: { spaces: { qiming } } }) =>
  ({ space: qiming.space.id, query: { ...placeOf(qiming), type: ChannelType.ENTERPRISE_POSITION }, shows: '现场主管岗位合约' }))
testPage('pages/channel-manage/channel-manage', ({ demo }) => ({ query: channelsOf(demo), shows: '现场安全巡查' }))
testPage('pages/channel-create/channel-create', ({ demo }) =>
  ({ query: placeOf(demo.spaces.storage), act: phone => phone.getByRole('textbox').fill('设备 到货'), shows: '请重新输入' }))
testPage('pages/channel-edit/channel-edit', ({ demo }) => ({ query: settingsOf(demo), shows: '频道成员(3)' }))
testPage('pages/channel-edit/channel-edit', 'rename', ({ demo }) => ({ query: settingsOf(demo), act: tap(/^频道名称/), shows: '修改频道名称' }))
testPage('pages/channel-edit/channel-edit', 'dissolve', ({ demo }) => ({ query: settingsOf(demo), act: tap('解散频道'), shows: '频道数据不可恢复' }))
