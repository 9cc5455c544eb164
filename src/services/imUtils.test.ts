/*
 * Runs the functions of `imUtils` against the real stores and checks which page opens, what the
 * chat list then holds and which requests go out. Only the network, the toast and the opening of
 * pages are replaced. A test puts the back end's data into `answers`, calls a function, and reads
 * the requests from `sent` and the links from `opened`. The stores live as long as the module, so
 * they are emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import '@/common/request'
import { showToast } from '@/platform/feedback'
import { openPage, pageLink } from '@/platform/navigation'
import { ChatScene } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { contractStore } from '@/store/contractStore'
import { groupStore } from '@/store/groupStore'
import { industryStore } from '@/store/industryStore'
import { findScene, openChat } from '@/utils/openChat'
import * as imUtils from './imUtils'

/** The back end's answers, keyed by the end of the call's path. */
let answers: Record<string, unknown> = {}
const sent: { path: string, data: any }[] = []
// Vitest moves this call above the imports. The factory may still name `sent` and `answers`, since
// they are touched only when a request is made, after both exist.
vi.mock('@/platform/network', () => ({
  getNetworkType: () => 'wifi',
  async sendRequest({ url, data }: { url: string, data: unknown }) {
    // Keeps the last two parts of the path without the query: `/x/baseInfo/9?a=1` becomes
    // `baseInfo/9`.
    const path = url.split('?')[0]!.split('/').slice(-2).join('/')
    sent.push({ path, data })
    // `in` asks for the key and not the value, so an answer of null is a success. A path without
    // an entry is refused with code 5000.
    return path in answers ? { code: 1000, data: answers[path] } : { code: 5000, message: '拒绝' }
  },
}))
vi.mock('@/platform/feedback', async original => ({ ...await original<object>(), showToast: vi.fn() }))
// `pageLink` stays real, as `opened` builds the links with it from the recorded arguments.
vi.mock('@/platform/navigation', async original => ({ ...await original<object>(), openPage: vi.fn() }))

const opened = () => vi.mocked(openPage).mock.calls.map(link => decodeURIComponent(pageLink(...link)))
/**
 * A timer fires after the promise steps already queued, so a request started without `await` has
 * been answered by then.
 */
const settle = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  vi.clearAllMocks()
  answers = {}
  // Emptied in place, because the constant array is the one that the network mock writes to.
  sent.length = 0
  localStorage.clear()
  chatStore.clear()
  contractStore.$reset()
  groupStore.$reset()
  // Each test starts with this private chat at index 0, so a group chat opened later is found at
  // index 1.
  chatStore.openChat({ type: 'PRIVATE', targetId: 7, showName: '周雅宁' })
})

const link = '/pages/chat/chat-box?type=GROUP&targetId=70'
const group = { type: 'GROUP', targetId: 70 } as const
const listed = { id: 5, groupId: 70, groupName: '频道', subType: 0, status: 3 }
const manager = { id: 5, groupId: 70, channelName: '频道', subType: 1 }
const project = { id: 9, groupId: 70, contName: '频道', channelId: 5 }

// All cases lead to the same link and the same group 70; only the scene differs. It comes from
// `type` where the record has one, and from the contract's fields in the last two cases.
test.each<[string, () => unknown, number]>([
  ['a listed space channel', () => imUtils.channleListToIM({ ...listed, type: 0 }), ChatScene.SPACE],
  ['a listed contract', () => imUtils.channleListToIM({ ...listed, type: 1, conId: 9 }), ChatScene.CONTRACT],
  ['a listed discussion', () => imUtils.channleListToIM({ ...listed, type: 6 }), ChatScene.DISCUSSION],
  ['governors', () => imUtils.goManagersChannle({ ...manager, type: 0 }), ChatScene.SPACE],
  ['governors of another type', () => imUtils.goManagersChannle({ ...manager, type: 2 }), ChatScene.DISCUSSION],
  ['a project contract', () => imUtils.goProContractChannle(project), ChatScene.CONTRACT],
  ['a position contract', () => imUtils.goEnvChannle({ groupId: 70, channelName: '频道' }, 9), ChatScene.CONTRACT],
])('the chat of %s opens with its face', (_, open, scene) => {
  // Not awaited: the page, the chat and the current channel have to be in place as soon as the
  // call returns.
  void open()
  expect(opened()).toEqual([link])
  expect(chatStore.findChat(group)!.showName).toBe('频道')
  expect(findScene(chatStore.findChat(group)!)).toBe(scene)
  expect(chatStore.currentChannelData.groupId).toBe(70)
})

test('a list of chats knows no channel, so the group\'s record tells it, and a contract is opened from outside its space', () => {
  groupStore.addGroup({ id: 70, name: '合约', channel: { id: 5, conId: 9 } })
  // This group has the friend's number 7 and a contract. A lookup by number alone, without the
  // chat's type, would show the friend's chat as a contract.
  groupStore.addGroup({ id: 7, name: '同号的群', channel: { id: 6, conId: 8 } })
  const friend = chatStore.findChatByFriend(7)!
  void openChat(friend)
  expect(findScene(friend)).toBe(ChatScene.PRIVATE)
  void openChat({ ...group, showName: '合约' })
  expect(findScene(chatStore.findChat(group)!)).toBe(ChatScene.CONTRACT)
  expect(opened()).toEqual(['/pages/chat/chat-box?type=PRIVATE&targetId=7', `${link}&isFromOutside=1`])
})

const talk = { id: 70, name: '项目咨询', bizId: 1, bizName: '储能' }
test.each<[string, () => unknown, string]>([
  ['a circle', () => imUtils.goBizChat({ ...talk, bizType: 1000, sendMessage: true }), 'chat-box-biz'],
  ['a position', () => imUtils.goConsultingChat({ groupId: 70, groupName: '岗位' }), 'chat-box-consulting'],
])('the talk about %s opens without a greeting', (_, open, page) => {
  void open()
  expect(opened()).toEqual([`/pages/chat/${page}?type=GROUP&targetId=70&proInvateType=2`])
  expect(sent).toEqual([])
})

test.each([[2000, '这个项目有兴趣'], [3000, '这个交易机会有兴趣']] as const)('a new talk of kind %i begins with a greeting', async (bizType, words) => {
  // The text differs from the greeting sent, so `你好` in the chat list shows that the back end's
  // message was entered and not the local text.
  answers['group/send'] = { id: 40, type: 0, content: '你好', groupId: 70, sendTime: 1 }
  void imUtils.goBizChat({ ...talk, bizType, sendMessage: true })
  // Checked before `settle`, so the page must open without waiting for the greeting to be sent.
  expect(opened()).toHaveLength(1)
  expect(industryStore.proTalkData).toMatchObject(talk)
  await settle()
  expect(sent[0]!.data).toMatchObject({ type: 0, groupId: 70, content: expect.stringContaining(words) })
  expect(chatStore.chats[1]).toMatchObject({ lastContent: '你好', unreadCount: 0 })
})

test('a card goes into its own group\'s chat once, and the channel opens', () => {
  const message = { id: 40, type: 302, content: '{}', groupId: 70, sendId: 1, sendTime: 1, status: 1 }
  // The same message id comes twice and must not raise the unread count. Its content is an empty
  // object, so the text in the list can't come from there.
  for (let i = 0; i < 2; i++) void imUtils.goCommonChannle(message, ref({ channelInfoResp: manager }))
  expect(opened()[0]).toBe(link)
  expect(chatStore.chats[1]).toMatchObject({ lastContent: '空间规则修改', unreadCount: 0 })
  expect(chatStore.chats[0]!.lastContent).toBe('')
})

const base = { id: 9, groupId: 70, groupName: '储能', channelId: 5, sts: 'SIGNING', contType: 'CONT_ORG' }
// The letters stand for membership, existence and permission, in the order in which they are
// checked. The first N decides: `YNN` passes membership and is refused because the channel is
// gone, although permission is missing too.
test.each([
  ['NNN', '未在频道中，无法进入'],
  ['YNN', '当前频道已解散，无法进入'],
  ['YYN', '暂无权限进入'],
  ['YYY', ''],
])('entering a contract whose flags are %s', async (flags, refusal) => {
  const [isUserInContract, isContractExists, allowEnterContract] = flags
  answers['baseInfo/9'] = { ...base, isUserInContract, isContractExists, allowEnterContract }
  await imUtils.enterChannel(9)
  // `flat` turns the list of calls into a list of arguments, so a refusal must show exactly one
  // toast and a success none.
  expect(vi.mocked(showToast).mock.calls.flat()).toEqual(refusal ? [refusal] : [])
  expect(opened()).toEqual(refusal ? [] : [link])
})

const vote = {
  sts: 'PROCESSING',
  partyaSts: 'APPROVED',
  partybSts: 'PENDING',
  expireTime: 99,
  confirmPartyaList: [{ id: 31, moduleUserInfoResp: { id: 1, headImageUrl: 'a.png' } }, { id: 32 }],
}
/**
 * What `vote` becomes in the message. The entry's id 31 moves to `primaryId` and the person's id 1
 * becomes `id`. Entry 32 has no person and is dropped, and the missing list of the other side
 * gives an empty one.
 */
const card = {
  currentContractId: 9,
  status: 'PROCESSING',
  confirmPartyas: [{ headImageUrl: 'a.png', id: 1, primaryId: 31, partyaSts: 'APPROVED' }],
  confirmPartybs: [],
  expireTime: 99,
}

test.each([
  ['asking for a change', 'contract-confirm/initiate', () => imUtils.admendConstract(70), true],
  ['an answer that counts', 'contract-confirm/handleVote', () => imUtils.handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70), true],
  ['an answer that came too late', 'contract-confirm/handleVote', () => imUtils.handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70), false],
])('%s', async (_, call, act, isCounted) => {
  contractStore.setCurrentContractId(9)
  answers = { [call]: isCounted, 'voteInfo/9': vote, 'group/send': { id: 41, type: 301, groupId: 70, content: '' } }
  const done = act()
  // The user moves on to another contract while the request is under way. The card must still be
  // about contract 9; `voteInfo/10` has no answer here and would fail.
  contractStore.setCurrentContractId(10)
  await done
  const cards = sent.filter(({ path }) => path === 'group/send')
  expect(cards.map(({ data }) => ({ ...data, content: JSON.parse(data.content) }))).toEqual(isCounted
    ? [{ groupId: 70, type: 301, atUserIds: [], receipt: false, content: card, tmpId: expect.any(String) }]
    : [])
})

test('a request whose card could not be written is not sent again by the next tap, which posts the card', async () => {
  contractStore.setCurrentContractId(9)
  answers = { 'contract-confirm/initiate': null, 'group/send': { id: 41, type: 301, groupId: 70, content: '' } }
  // The request itself succeeds with null, and the reading of the vote after it fails, as
  // `voteInfo/9` has no answer yet.
  await expect(imUtils.admendConstract(70)).rejects.toMatchObject({ code: 5000 })
  answers['voteInfo/9'] = { ...vote, confirmMeInfo: { id: 31, sts: 'APPROVED' } }
  await imUtils.admendConstract(70)
  expect(sent.map(({ path }) => path)).toEqual(['contract-confirm/initiate', 'voteInfo/9', 'voteInfo/9', 'group/send'])
})

test('a refused answer posts no card', async () => {
  // Here the call itself fails and rejects, unlike the late answer above, which succeeds with
  // false. Neither posts a card.
  await expect(imUtils.handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70)).rejects.toMatchObject({ code: 5000 })
  expect(sent).toHaveLength(1)
})

test('business talks and their chats are joined by id, whether number or text', () => {
  const talks = [71, 72, 73].map(id => ({ ...talk, id, bizType: 2000 as const, replyHeaderImg: `${id}.png` }))
  // Opened in the reverse order of the talks, one id as text and one as a number, and none for 72.
  // The first join follows the chats and leaves 72 out; the second follows the talks and keeps 72
  // without a name.
  for (const targetId of ['73', 71]) chatStore.openChat({ type: 'GROUP', targetId, showName: `群${targetId}` })
  const joined = imUtils.getObjectUnion(talks, chatStore.chats, 2)
  expect(joined.map(({ id, targetId, showImg }) => [id, targetId, showImg])).toEqual([[73, '73', '73.png'], [71, 71, '71.png']])
  expect(imUtils.matchChatData(chatStore.chats, talks).map(({ showName }) => showName)).toEqual(['群71', undefined, '群73'])
})
