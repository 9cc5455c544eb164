import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { sendEvent } from '@/platform/events'
import { createPageRecord, pageKey } from '@/platform/navigation'
import type { ArchivedMessage } from '@/store/chatArchive'
import { contractStore } from '@/store/contractStore'
import { userStore } from '@/store/userStore'
import ChatCard from './chat-card.vue'

const now = Date.parse('2025-07-14T10:00:00+08:00')
const later = '2025-07-14 11:02:05'
const earlier = '2025-07-14 09:59:59'

/** The back end's answers, keyed by the end of the call's path. */
let answers: Record<string, unknown>
let asked: string[]
let sent: unknown[]
beforeEach(() => {
  answers = { getServerTimestamp: now, 'discussion-vote/get/7': { voteStatus: 0 }, 'discussion-score/get/7': { scoreStatus: 0 } }
  asked = []
  sent = []
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const path = Object.keys(answers).find(end => url.endsWith(end))
    asked.push(path ?? url)
    if (body) sent.push(JSON.parse(String(body)))
    return new Response(JSON.stringify(path ? { code: 1000, data: answers[path] } : { code: 5000, message: '拒绝' }))
  })
})

async function showCard(type: number, content: object | string) {
  const msgInfo: ArchivedMessage = { id: 5, order: 5, type, content: typeof content === 'string' ? content : JSON.stringify(content), groupId: 3, sendId: 1, sendTime: 0, status: 1 }
  const card = mount(ChatCard, { props: { msgInfo }, global: { provide: { [pageKey as symbol]: createPageRecord('pages/chat/chat', {}, {}) } } })
  await flushPromises()
  return { card, msgInfo, isModified: () => !!card.emitted('modifyCardMessage') }
}

/** A request to amend, as party B asks it: as a card, and as the back end tells it. */
const amend = (currentContractId: number, partyaSts: string) =>
  ({ currentContractId, confirmPartyas: [{ id: 1, primaryId: 71, partyaSts }], confirmPartybs: [{ id: 4, primaryId: 74, partybSts: 'APPROVED' }], expireTime: earlier })
const amendVote = (sts: string, partyaSts: string, firstId = 71) => ({
  sts,
  partyaSts,
  partybSts: 'APPROVED',
  expireTime: earlier,
  confirmPartyaList: [{ id: firstId, moduleUserInfoResp: { id: 1 } }],
  confirmPartybList: [{ id: 74, moduleUserInfoResp: { id: 4 } }],
})
test.each([
  ['counts by the server\'s clock', 303, { voteId: 7, voteStatus: 0, voteOverTime: later }, '距结束：01:02:05', { voteStatus: 0 }, false],
  ['has ended meanwhile', 303, { voteId: 7, voteStatus: 0, voteOverTime: earlier }, '已完结', { voteStatus: 3 }, true],
  ['has ended before its time', 304, { scoreId: 8, scoreStatus: 0, scoreOverTime: later }, '已完结', { scoreStatus: 1 }, true],
  ['names no end', 304, { scoreId: 7, scoreStatus: 0, scoreOverTime: '' }, '进行中', { scoreStatus: 0 }, false],
  ['is told again by the clock next time', 302, { voteId: 7, voteStatus: 0, endTime: earlier }, '已完结', { voteStatus: 1 }, false],
  ['was not answered in time', 301, { ...amend(1, 'PROCESSING'), status: 'PROCESSING' }, '申请超时未获通过', { status: 'TIMEOUT' }, true],
  ['was answered by another card', 301, { ...amend(2, 'PROCESSING'), status: 'PROCESSING' }, '改约申请已通过', { ...amend(2, 'APPROVED'), status: 'APPROVED' }, true],
  ['was followed by another request', 301, { ...amend(3, 'PROCESSING'), status: 'PROCESSING' }, '改约申请已结束', { status: 'REPLACED' }, true],
  ['waits for an answer about its request', 301, { ...amend(4, 'PROCESSING'), status: 'PROCESSING' }, '超时未完成操作', { status: 'PROCESSING' }, false],
  ['has passed', 301, { ...amend(2, 'APPROVED'), status: 'APPROVED' }, '改约申请已通过', { status: 'APPROVED' }, false],
] as const)('a card %s', async (_, type, content, text, stored, isTold) => {
  Object.assign(answers, {
    'discussion-score/get/8': { scoreStatus: 1 },
    'voteInfo/1': amendVote('PROCESSING', 'PROCESSING'),
    'voteInfo/2': amendVote('APPROVED', 'APPROVED'),
    'voteInfo/3': amendVote('PROCESSING', 'PROCESSING', 81),
  })
  const { card, msgInfo, isModified } = await showCard(type, content)
  expect(card.text()).toContain(text)
  expect(JSON.parse(msgInfo.content)).toEqual({ ...content, ...stored })
  expect(isModified()).toBe(isTold)
})

test('a vote goes on while the server\'s time is unknown', async () => {
  delete answers.getServerTimestamp
  const { card, isModified } = await showCard(303, { voteId: 7, voteStatus: 0, voteOverTime: earlier })
  expect(card.text()).toContain('进行中')
  expect(isModified()).toBe(false)
})

test('who comes back from a vote ends its card alone, also after another card has gone', async () => {
  const vote = (voteId: string) => ({ voteId, voteStatus: 0, voteOverTime: later })
  answers['discussion-vote/get/9'] = { voteStatus: 0 }
  const [gone, own, other] = [await showCard(303, vote('9')), await showCard(303, vote('7')), await showCard(303, vote('9'))]
  gone.card.unmount()
  answers['discussion-vote/get/7'] = answers['discussion-vote/get/9'] = { voteStatus: 2 }
  sendEvent('IM_BACK_DIS_VOTE', { voteId: 7 })
  await flushPromises()
  expect([own, other].map(({ card }) => card.text().includes('已完结'))).toEqual([true, false])
})

/* Who may answer for a party of contract 1, whose representatives are persons 1 and 4 */

async function tapAnswer(userId: number, sts: string, row: 0 | 1, agents = [1, 4]) {
  userStore.setUserInfo({ id: userId })
  contractStore.contractObj = { id: 1, contType: 'CONT_ORG_JOB', contractModuleList: [] }
  const [status, partyaSts, partybSts] = sts.split(' ')
  const { card } = await showCard(301, {
    currentContractId: 1,
    status,
    confirmPartyas: [{ id: agents[0], primaryId: 71, partyaSts }],
    confirmPartybs: [{ id: agents[1], primaryId: 74, partybSts }],
    expireTime: later,
  })
  await card.findAll('li button')[row]!.trigger('click')
  return card
}

const noRight = '抱歉，只有参与各方签约代表才可以发起改约'
test.each([
  [1, 'PROCESSING PENDING PENDING', 0, '您是该组织岗位合约中的: 合约发起人'],
  [1, 'PROCESSING PENDING PENDING', 1, noRight],
  [4, 'PROCESSING APPROVED PENDING', 0, '您已同意改约，请耐心等待其他参与方操作'],
  [2, 'PROCESSING APPROVED PENDING', 0, noRight],
  [4, 'FAILED FAILED PENDING', 1, '您是该组织岗位合约中的: 受任方代表'],
  [4, 'FAILED FAILED PENDING', 0, undefined],
  [1, 'TIMEOUT PENDING PENDING', 0, undefined],
  [4, 'APPROVED APPROVED APPROVED', 1, undefined],
] as const)('person %i taps at %s, row %i: %s', async (userId, sts, row, text) => {
  const card = await tapAnswer(userId, sts, row)
  expect(document.querySelector('h2')?.textContent).toBe(text)
  card.unmount()
})

test.each([
  ['counts for the tapped party, also from who represents both', 1, 74, [{ confirmPartyId: 74, sts: 'APPROVED' }]],
  ['is not sent for a card about another contract than the chat\'s', 2, 74, []],
  ['is not sent for an entry that the back end doesn\'t name', 1, 99, []],
])('an answer %s', async (_, chatContractId, entryId, expected) => {
  answers[`voteInfo/${chatContractId}`] = { ...amendVote('PROCESSING', 'PENDING'), confirmPartybList: [{ id: entryId }] }
  contractStore.setCurrentContractId(chatContractId)
  const card = await tapAnswer(1, 'PROCESSING PENDING PENDING', 1, [1, 1])
  const agree = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '同意')!
  agree.click()
  await flushPromises()
  expect(sent).toEqual(expected)
  card.unmount()
})

test('a renamed form changes the card that it was opened from', async () => {
  const { msgInfo } = await showCard(305, { formId: 4, fileName: '旧名', fileTemplateId: 1 })
  const form = { formId: 4, fileName: '新名', fileTemplateId: 1 }
  sendEvent('IM_UPDATE_CARD_FORM', { ...form, cardGroupId: '3', cardMsgId: '6' })
  expect(msgInfo.content).toContain('旧名')
  sendEvent('IM_UPDATE_CARD_FORM', { ...form, cardGroupId: '3', cardMsgId: '5' })
  expect(JSON.parse(msgInfo.content)).toEqual(form)
})

test.each([[303, '{"voteId":'], [303, 'null'], [309, '{}']])('what can\'t be read is a plain line', async (type, content) => {
  const { card } = await showCard(type, content)
  expect(card.text()).toBe('暂不支持查看此消息')
  expect(asked).toEqual([])
})
