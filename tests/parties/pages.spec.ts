/*
 * Checks the pages for inviting and listing the members of channels, contracts and organisations,
 * mostly by walking to them from another page as a user would. A case may first change the back
 * end, then names a starting page, the taps that lead on and a text that must be visible at the
 * end. The helpers build the starting page and the taps, and cases spread their result and add the
 * signed-in person and the expected text. Where a page has several cases, a short name tells them
 * apart.
 */
import type { Page } from '@playwright/test'
import { postMessage } from '../../backend/chats/groups'
import { placeMember } from '../../backend/contracts/members'
import type { Contract } from '../../backend/contracts/records'
import type { Api } from '../../backend/core/api'
import { testPage } from '../samples'
import { openMembers, section, tap } from './steps'

/**
 * Only prepares the taps; they happen when the returned function is given a phone.
 */
const taps = (...names: (string | RegExp)[]) => (phone: Page) => tap(phone, ...names)
const viewOf = ({ id }: Contract) => ({ path: 'pages/contract-view/contract-view', query: { id } } as const)

/** A channel stands in the list of chats once something has been said in it. */
function fromChannel(api: Api, contract: Contract, then?: (phone: Page) => Promise<unknown>) {
  // Runs while the case is being described, so the message is there before the chat list opens.
  postMessage(api, { groupId: contract.groupId, sendId: contract.initiatorId, content: '请各位核对成员名单。' })
  // The members page is opened first and the further steps follow on it. Without `then` the walk
  // ends there.
  return { from: { path: 'pages/chat/chat' } as const, act: (phone: Page) => openMembers(phone, contract.name).then(() => then?.(phone)) }
}

/**
 * The button is looked for within one party's section, as the other may have an 添加 of its own.
 * Without names nothing is tapped after it.
 */
const addTo = (title: string, ...names: string[]) => async (phone: Page) => {
  await section(phone, title).getByRole('button', { name: '添加' }).click()
  await tap(phone, ...names)
}

const organisationTool = { path: 'pages/tools/organizations-member-management/home-page' } as const
const enterpriseTool = { path: 'pages/tools/corporate-member-management/home-page' } as const

testPage('pages/group/channel-invite', ({ demo }) => ({
  space: demo.spaces.qiming.space.id,
  from: enterpriseTool,
  act: taps('添加成员'),
  shows: '通过好友邀请',
}))
testPage('pages/group/channel-invite', 'colleagues', ({ demo }) => ({
  space: demo.spaces.alliance.space.id,
  from: organisationTool,
  act: taps('添加成员', '从我的企业内邀请', '周雅宁'),
  shows: '外部成员',
}))
testPage('pages/group/channel-invite', 'choice', ({ demo }) => ({
  space: demo.spaces.qiming.space.id,
  from: enterpriseTool,
  act: taps('添加成员', '通过好友邀请', '王启明', '确定'),
  shows: '新建岗位合约',
}))
// Stops with one person picked, while the picker is still open; the next case picks a second one
// and confirms.
testPage('pages/group/channel-invite', 'work units', ({ api, demo }) => ({
  as: '王启明',
  ...fromChannel(api, demo.contracts.testing, addTo('乙方成员', '从项目数字空间内选择', '周雅宁')),
  shows: '最多可邀请19人参与项目合同签署',
}))
testPage('pages/group/channel-invite', 'chosen', ({ api, demo }) => ({
  as: '王启明',
  ...fromChannel(api, demo.contracts.testing, addTo('乙方成员', '从项目数字空间内选择', '周雅宁', '林嘉树', '确定')),
  shows: '确认邀请',
}))

testPage('pages/contract-view/contract-view', 'awaited holder', ({ demo }) => ({
  as: '王启明',
  query: { id: demo.contracts.consultant.id },
  shows: '“顾明远”暂未入席',
}))
// The label goes on after the party's name, so only its beginning is matched.
testPage('pages/contract-view/contract-view', 'party actions', ({ demo }) => ({
  query: { id: demo.contracts.testingGroup.id },
  act: taps(/^下级组织/),
  shows: '仅移出此代表',
}))

testPage('pages/group/channel-member', ({ api, demo: { contracts, users } }) => {
  // The new member must be seated before the page opens, as the expected count of 3 includes this
  // seat.
  placeMember(api, contracts.siteManager, { userId: users.zhou.id, party: 'PARTY_A' })
  return { from: viewOf(contracts.siteManager), act: taps(/^甲方/), shows: '频道成员(3)' }
})
testPage('pages/group/project-contract-channel', ({ api, demo }) => ({ ...fromChannel(api, demo.contracts.purchase), shows: '人数：2' }))
// Goes only as far as choosing a successor, so the seat does not change hands.
testPage('pages/group/project-contract-channel', 'successor', ({ api, demo }) => ({
  ...fromChannel(api, demo.contracts.purchase, taps('更换代表', '确认更换')),
  shows: '自然人身份不可选',
}))
testPage('pages/group/organize-channel-members', ({ api, demo }) => ({ ...fromChannel(api, demo.contracts.testingGroup), shows: '下级组织成员' }))
// The tap only opens the choice of how to leave. Nobody has left the contract when the text is
// checked.
testPage('pages/group/organize-channel-members', 'leaving', ({ api, demo }) => ({
  as: '王启明',
  ...fromChannel(api, demo.contracts.testingGroup, taps('退出签约')),
  shows: '下级组织全员退出',
}))
testPage('pages/group/organize-position-channel-members', ({ api, demo }) => ({ ...fromChannel(api, demo.contracts.trainer), shows: '受任方成员' }))
testPage('pages/group/organize-position-channel-members', 'by the authorised person', ({ api, demo }) => ({
  as: '王启明',
  ...fromChannel(api, demo.contracts.trainer, addTo('受任方成员')),
  shows: '治理人 | 授权人',
}))
testPage('pages/group/industrial-operation-ca-channel', ({ api, demo }) => ({ ...fromChannel(api, demo.contracts.operation), shows: '乙方成员' }))
testPage('pages/group/industrial-operation-ca-channel', 'picker', ({ api, demo }) => ({
  ...fromChannel(api, demo.contracts.operation, addTo('甲方成员', '周雅宁')),
  shows: '(外部成员)',
}))
