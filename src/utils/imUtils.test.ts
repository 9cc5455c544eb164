/*
 * Runs the chat openers and the contract amendment calls against real stores, with only the
 * network, the toast and the page opening replaced. A test puts the back end's replies into
 * `answers`, acts, and then compares the recorded requests in `sent`, the opened links and the
 * state of the stores. All of these are reset before each test, so no test depends on another's
 * order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import '@/common/request'
import { openPage, pageLink } from '@/platform/navigation'
import { showToast } from '@/platform/feedback'
import { getStorage, setStorage } from '@/platform/storage'
import { chatStore } from '@/store/chatStore'
import { contractStore } from '@/store/contractStore'
import { industryStore } from '@/store/industryStore'
import { getObjectUnion, matchChatData } from '@/store/talkChats'
import { admendConstract, handleVoteContract } from './contractAmendment'
import * as imUtils from './imUtils'

/** The back end's answers, keyed by the end of the call's path. */
let answers: Record<string, unknown> = {}
const sent: { path: string, data: any }[] = []
// Vitest hoists this above the imports. The factory may therefore touch `answers` and `sent` only
// inside sendRequest, which runs after both are initialised.
vi.mock('@/platform/network', () => ({
  getNetworkType: () => 'wifi',
  async sendRequest({ url, data }: { url: string, data: unknown }) {
    // Drops the query and keeps the last two segments, so a path ending in `/voteInfo/9?a=1`
    // becomes `voteInfo/9`.
    const path = url.split('?')[0]!.split('/').slice(-2).join('/')
    sent.push({ path, data })
    // `in` tests for the key, not the value, so false and null are valid answers. A path without
    // an entry is refused with code 5000.
    return path in answers ? { code: 1000, data: answers[path] } : { code: 5000, message: '拒绝' }
  },
}))
vi.mock('@/platform/feedback', async original => ({ ...await original<object>(), showToast: vi.fn() }))
vi.mock('@/platform/navigation', async original => ({ ...await original<object>(), openPage: vi.fn() }))

/**
 * Builds the links from the recorded arguments with the real pageLink, and decodes them so that
 * the tables can hold plain text.
 */
const opened = () => vi.mocked(openPage).mock.calls.map(link => decodeURIComponent(pageLink(...link)))
/**
 * A timer fires after the promise callbacks that are already queued, which lets work in the
 * background finish.
 */
const settle = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  vi.clearAllMocks()
  answers = {}
  // The mock holds on to this very array, so it is emptied in place.
  sent.length = 0
  localStorage.clear()
  chatStore.clear()
  contractStore.$reset()
  // A private chat takes index 0. The group chat of a test then gets index 1, which can't be
  // confused with a default of 0.
  chatStore.openChat({ type: 'PRIVATE', targetId: 7, showName: '周雅宁' })
})

const channel = { id: 5, groupId: 70, groupName: '签约频道', conId: 9, subType: 0, status: 3 }
const project = { id: 9, groupId: 70, contName: '储能项目', channelId: 5 }

// Each row gives the type, the link's part from the scene on, and the contract type in the store.
// The channel's status 3 reaches the link only for type 6; the others get 0. Rows with an empty
// contract type expect the value that the reset store holds.
test.each([
  [0, '4&sceneStatus=EDITING&discussStatus=0', ''],
  [1, '2&sceneStatus=EDITING&discussStatus=0', 'CONT_PRO'],
  [2, '1&sceneStatus=EDITING&discussStatus=0', ''],
  [3, '2&sceneStatus=EDITING&discussStatus=0', 'CONT_ENT_JOB'],
  [4, '2&sceneStatus=EDITING&discussStatus=0', 'CONT_ORG'],
  [5, '2&sceneStatus=EDITING&discussStatus=0', 'CONT_ORG_JOB'],
  [6, '1&sceneStatus=EDITING&discussStatus=3', ''],
])('a listed channel of type %i opens in its scene', (type, scene, contractType) => {
  void imUtils.channleListToIM({ ...channel, type })
  expect(opened()).toEqual([`/pages/chat/chat-box?chatIdx=1&scene=${scene}&subType=0&id=9&channelId=5`])
  expect(contractStore).toMatchObject({ currentContractId: 9, currentContractType: contractType })
  expect(chatStore.currentChannelData).toMatchObject({ id: 5, groupId: 70 })
  expect(chatStore.chats[1]).toMatchObject({ type: 'GROUP', targetId: 70, showName: '签约频道' })
})

/**
 * The name contains `&scene=1`. If it were passed on to the page, the decoded link would differ
 * from the expected one.
 */
const manager = { id: 5, groupId: 70, channelName: '治理人&scene=1', subType: 1 }
const enterprise = { groupId: 70, channelName: '岗位合约', sts: 'SIGNING' }
const talk = { id: 70, name: '项目咨询', bizId: 1, bizName: '储能' }
// Each row names the case, opens the chat and gives the link's end after `/pages/chat/`. The
// circle asks for a greeting, but goBizChat sends none for that kind.
test.each<[string, () => unknown, string]>([
  ['governors', () => imUtils.goManagersChannle({ ...manager, type: 0 }), 'chat-box?chatIdx=1&scene=4&subType=1&channelId=5'],
  ['governors of another type', () => imUtils.goManagersChannle({ ...manager, type: 2 }), 'chat-box?chatIdx=1&scene=1&subType=1&channelId=5'],
  ['a project contract', () => imUtils.goProContractChannle(project), 'chat-box?chatIdx=1&scene=2&id=9&channelId=5'],
  ['a new position contract', () => imUtils.goEnvChannle(enterprise, 9, 'new'), 'chat-box?chatIdx=1&scene=2&sceneStatus=EDITING&contractType=CONT_ENT_JOB&id=9'],
  ['a known position contract', () => imUtils.goEnvChannle(enterprise, 9), 'chat-box?chatIdx=1&scene=2&sceneStatus=SIGNING&contractType=CONT_ENT_JOB&id=9'],
  ['a trading opportunity\'s contract', () => imUtils.goConsultingChatIm(project), 'chat-box?chatIdx=1&scene=2&sceneStatus=EDITING&contractType=CONT_PRO&id=9&channelId=5&fromPage=trading_opportunity'],
  ['a circle', () => imUtils.goBizChat({ ...talk, bizType: 1000, sendMessage: true }), 'chat-box-biz?chatIdx=1&scene=1000&bizType=1000'],
  ['a position', () => imUtils.goConsultingChat({ groupId: 70, groupName: '岗位' }), 'chat-box-consulting?chatIdx=1&scene=3000&proInvateType=2&isFirstChat=1'],
])('the chat of %s opens', (_, open, link) => {
  void open()
  expect(opened()).toEqual([`/pages/chat/${link}`])
  expect(sent).toEqual([])
})

test.each([[2000, '这个项目有兴趣'], [3000, '这个交易机会有兴趣']] as const)('a new talk of kind %i begins with a greeting', async (bizType, words) => {
  answers['group/send'] = { id: 40, type: 0, content: '你好', groupId: 70, sendTime: 1 }
  void imUtils.goBizChat({ ...talk, bizType, sendMessage: true })
  // Checked before settling, which shows that the page opens without waiting for the greeting.
  expect(opened()).toHaveLength(1)
  expect(industryStore.proTalkData).toMatchObject(talk)
  await settle()
  expect(sent[0]!.data).toMatchObject({ type: 0, groupId: 70, content: expect.stringContaining(words) })
  // The chat shows 你好 from the back end's reply, not the longer greeting that was sent.
  expect(chatStore.chats[1]).toMatchObject({ lastContent: '你好', unreadCount: 0 })
})

test('a card goes into its own group\'s chat once, and the channel opens', () => {
  const message = { id: 40, type: 302, content: '{}', groupId: 70, sendId: 1, sendTime: 1, status: 1 }
  // The same message is posted twice, as by a repeated tap.
  for (let i = 0; i < 2; i++) void imUtils.goCommonChannle(message, ref({ channelInfoResp: manager }))
  // The chat is moved to the top before the page opens, yet its index in the link is still 1.
  expect(opened()[0]).toBe('/pages/chat/chat-box?chatIdx=1&scene=4&sceneStatus=EDITING&contractType=&discussStatus=0&subType=1&channelId=5')
  expect(chatStore.chats[1]).toMatchObject({ lastContent: '空间规则修改', unreadCount: 0 })
  expect(chatStore.chats[0]!.lastContent).toBe('')
})

const base = { id: 9, groupId: 70, groupName: '储能', channelId: 5, sts: 'SIGNING', contType: 'CONT_ORG' }
// The letters stand for isUserInContract, isContractExists and allowEnterContract, in that order.
// NNN and YNN have several obstacles, and the expected toast is that of the first.
test.each([
  ['NNN', '未在频道中，无法进入'],
  ['YNN', '当前频道已解散，无法进入'],
  ['YYN', '暂无权限进入'],
  ['YYY', ''],
])('entering a contract whose flags are %s', async (flags, refusal) => {
  // Destructuring a string yields its characters, so YNN gives Y, N and N.
  const [isUserInContract, isContractExists, allowEnterContract] = flags
  answers['baseInfo/9'] = { ...base, isUserInContract, isContractExists, allowEnterContract }
  setStorage('goContractState', 1)
  await imUtils.enterChannel(9)
  expect(vi.mocked(showToast).mock.calls.flat()).toEqual(refusal ? [refusal] : [])
  // A refusal removes the mark, which then reads as an empty string. A successful entry leaves it
  // at 1.
  expect(getStorage('goContractState')).toBe(refusal ? '' : 1)
  expect(opened()).toEqual(refusal ? [] : ['/pages/chat/chat-box?chatIdx=1&scene=2&sceneStatus=SIGNING&contractType=CONT_ORG&id=9&channelId=5'])
})

const vote = {
  sts: 'PROCESSING',
  partyaSts: 'APPROVED',
  partybSts: 'PENDING',
  expireTime: 99,
  confirmPartyaList: [{ id: 31, moduleUserInfoResp: { id: 1, headImageUrl: 'a.png' } }, { id: 32 }],
}
/**
 * The card that must follow from `vote`. The entry's id 31 becomes `primaryId`, and the user's id
 * 1 becomes `id`. Entry 32 has no user information and is left out, and the missing list for party
 * B becomes an empty one.
 */
const card = {
  currentContractId: 9,
  status: 'PROCESSING',
  confirmPartyas: [{ headImageUrl: 'a.png', id: 1, primaryId: 31, partyaSts: 'APPROVED' }],
  confirmPartybs: [],
  expireTime: 99,
}

// The last value is both the back end's answer to the call and the sign whether a card must be
// posted.
test.each([
  ['asking for a change', 'contract-confirm/initiate', () => admendConstract(70), true],
  ['an answer that counts', 'contract-confirm/handleVote', () => handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70), true],
  ['an answer that came too late', 'contract-confirm/handleVote', () => handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70), false],
])('%s', async (_, call, act, isCounted) => {
  contractStore.setCurrentContractId(9)
  answers = { [call]: isCounted, 'voteInfo/9': vote, 'group/send': { id: 41, type: 301, groupId: 70, content: '' } }
  const done = act()
  // The current contract changes while the call is under way. Only `voteInfo/9` has an answer and
  // the card must name contract 9, so the action has to keep the id it began with.
  contractStore.setCurrentContractId(10)
  await done
  const cards = sent.filter(({ path }) => path === 'group/send')
  // The content travels as JSON text and is parsed here, so the order of its keys doesn't matter.
  expect(cards.map(({ data }) => ({ ...data, content: JSON.parse(data.content) }))).toEqual(isCounted
    ? [{ groupId: 70, type: 301, atUserIds: [], receipt: false, content: card, tmpId: expect.any(String) }]
    : [])
})

test('a request whose card could not be written is not sent again by the next tap, which posts the card', async () => {
  contractStore.setCurrentContractId(9)
  // The request itself succeeds with null, but `voteInfo/9` has no answer yet, so the first
  // attempt fails after the request was accepted.
  answers = { 'contract-confirm/initiate': null, 'group/send': { id: 41, type: 301, groupId: 70, content: '' } }
  await expect(admendConstract(70)).rejects.toMatchObject({ code: 5000 })
  answers['voteInfo/9'] = { ...vote, confirmMeInfo: { id: 31, sts: 'APPROVED' } }
  await admendConstract(70)
  // One request, two readings of the vote and one card: the second attempt picks up where the
  // first one failed.
  expect(sent.map(({ path }) => path)).toEqual(['contract-confirm/initiate', 'voteInfo/9', 'voteInfo/9', 'group/send'])
})

test('a refused answer posts no card', async () => {
  // No answers are set, so the vote is refused with code 5000. The single entry in `sent` shows
  // that neither the vote's data nor a card follows.
  await expect(handleVoteContract({ confirmPartyId: 31, sts: 'APPROVED' }, 70)).rejects.toMatchObject({ code: 5000 })
  expect(sent).toHaveLength(1)
})

test('business talks and their chats are joined by id, whether number or text', () => {
  const talks = [71, 72, 73].map(id => ({ ...talk, id, bizType: 2000 as const, replyHeaderImg: `${id}.png` }))
  // The chats are opened for '73' and then 71, while talk 72 gets none.
  for (const targetId of ['73', 71]) chatStore.openChat({ type: 'GROUP', targetId, showName: `群${targetId}` })
  const joined = getObjectUnion(talks, chatStore.chats, 2)
  // The union follows the order of the chats, 73 before 71, and drops talk 72 as well as the
  // private chat.
  expect(joined.map(({ id, targetId, showImg }) => [id, targetId, showImg])).toEqual([[73, '73', '73.png'], [71, 71, '71.png']])
  // Here the order is that of the talks, and talk 72 keeps its place as undefined.
  expect(matchChatData(chatStore.chats, talks).map(({ showName }) => showName)).toEqual(['群71', undefined, '群73'])
})
