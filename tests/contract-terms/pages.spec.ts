import type { Page } from '@playwright/test'
import { moduleOf, tap } from '../contracts/steps'
import { testPage } from '../samples'

const show = (phone: Page, title: string) => moduleOf(phone, title).evaluate(module => module.scrollIntoView())

/* Modules */

testPage('pages/contract-view/contract-view', 'targets', ({ demo }) => ({ query: { id: demo.contracts.testingGroup.id }, act: phone => show(phone, '组织目标') }))
testPage('pages/contract-view/contract-view', 'deadline', ({ demo }) => ({
  query: { id: demo.contracts.testingGroup.id },
  act: phone => moduleOf(phone, '组织目标').getByRole('button', { name: /\d{4}-/ }).click(),
  shows: '选择日期',
}))
testPage('pages/contract-view/contract-view', 'signed targets', ({ demo }) => ({ query: { id: demo.contracts.branch.id }, act: phone => show(phone, '组织目标') }))
testPage('pages/contract-view/contract-view', 'rights', ({ demo }) => ({
  query: { id: demo.contracts.siteManager.id },
  act: phone => phone.getByRole('switch', { name: '财务管理' }).click(),
  shows: '退款单',
}))
testPage('pages/contract-view/contract-view', 'rules', ({ demo }) => ({ query: { id: demo.contracts.editor.id }, act: phone => show(phone, '计价规则') }))
testPage('pages/contract-view/contract-view', 'removal', ({ demo }) => ({ query: { id: demo.contracts.editor.id }, act: phone => tap(phone, '删除组件') }))
testPage('pages/contract-view/contract-view', 'posts', ({ demo }) => ({ query: { id: demo.contracts.purchase.id }, act: phone => show(phone, '项目岗位') }))
testPage('pages/contract-view/contract-view', 'equity', ({ demo }) => ({
  query: { id: demo.contracts.purchase.id },
  act: phone => show(phone, '权益分配').then(() => tap(phone, '分配详情')),
  shows: '已确认分配比例：8%',
}))
testPage('pages/contract-view/contract-view', 'attachment', ({ demo }) => ({
  query: { id: demo.contracts.operation.id },
  act: phone => show(phone, '合约附件'),
  shows: '会员联络人岗位合约',
}))
testPage('pages/contract-view/contract-view', 'attachment by space', ({ demo }) => ({
  query: { id: demo.contracts.operation.id },
  act: phone => phone.getByRole('tab', { name: '按空间查看' }).click().then(() => tap(phone, '更多')),
}))

/* Rules */

testPage('pages/org-rule/org-rule', ({ demo }) => ({ space: demo.spaces.alliance.space.id, shows: '线索推荐奖励' }))
testPage('pages/rule-page/rule-page', ({ demo }) => ({ space: demo.spaces.alliance.space.id, act: phone => tap(phone, '内容创作奖励'), shows: '已选 1 条' }))
testPage('pages/rule-page/rule-page', 'details', ({ demo }) => ({
  space: demo.spaces.shanghai.space.id,
  act: phone => tap(phone, '查看岗位津贴'),
  shows: '固定薪资',
}))
testPage('pages/select-contract-rule/select-contract-rule', ({ demo }) => ({
  from: { path: 'pages/contract-view/contract-view', query: { id: demo.contracts.editor.id } },
  act: phone => tap(phone, '添加计价规则').then(() => phone.getByRole('tab', { name: '组织岗位' }).click()),
  shows: '已添加',
}))
testPage('pages/job-rule/job-rule', ({ demo }) => ({ space: demo.spaces.qiming.space.id, shows: '计价优先原则' }))
