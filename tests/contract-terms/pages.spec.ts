import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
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
testPage('pages/contract-view/contract-view', 'amended project', ({ demo }) => ({
  query: { id: demo.contracts.software.id },
  act: phone => show(phone, '阶段任务'),
  shows: '已删',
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

/* Previews and versions */

const preview = 'pages/contract-preview/contract-preview'
testPage('pages/contract-preview/contract-preview', ({ demo }) => ({ query: { id: demo.contracts.purchase.id, type: 1 }, shows: '¥3,860,000.00' }))
testPage(preview, 'organisation', ({ demo }) => ({ query: { id: demo.contracts.branch.id }, shows: '发展会员企业 30 家' }))
testPage(preview, 'position', ({ demo }) => ({ query: { id: demo.contracts.engineer.id, from: 'contractmanagement' as const }, shows: '退款单' }))
testPage(preview, 'holder', ({ demo }) => ({ query: { id: demo.contracts.secretary.id, userDid: demo.users.zhou.did }, shows: '岗位津贴' }))
testPage(preview, 'post', ({ demo: { contracts: { purchase } } }) => ({ query: { id: purchase.id, posId: purchase.terms.posts[1]!.id }, shows: '活力值' }))
testPage('pages/contract-list/contract-list', ({ demo }) => ({ query: { id: demo.contracts.amended.id }, shows: '最新' }))
testPage('pages/tools/org-contract/org-contract-details', ({ demo }) => ({ query: { id: demo.contracts.branch.id }, shows: '共2人' }))
testPage('pages/tools/pro-contract/pro-contract-details', ({ demo }) => ({ query: { id: demo.contracts.purchase.id }, shows: '一、合同标的' }))
testPage('pages/tools/org-contract/contract-history', ({ demo }) => ({ query: { id: demo.contracts.branch.id }, shows: '上海分会共建合约' }))

/* The contract tools of spaces */

const inProject = ({ demo }: Backend) => ({ space: demo.spaces.storage.space.id })

testPage('pages/job-contract/job-contract', ({ demo }) => ({ space: demo.spaces.shanghai.space.id, shows: '分会秘书长岗位合约' }))
testPage('pages/job-contract/contract-assist', () => ({ shows: '怎样签订岗位合约' }))
testPage('pages/job-contract/contract-assist-details', ({ demo }) => ({ query: { id: demo.positions.helpArticles[0]!.id }, shows: '运营权凭证' }))
testPage('pages/tools/org-contract/org-contract', ({ demo }) => ({ space: demo.spaces.shanghai.space.id, shows: '下级组织：并网技术专业组共建合约' }))
testPage('pages/tools/pro-contract/pro-contract', backend => ({ ...inProject(backend), shows: '储能电池采购合同' }))
testPage('pages/tools/contract-management/contract-management', ({ demo }) => ({ space: demo.spaces.qiming.space.id, shows: '储能电池采购合同' }))
testPage('pages/tools/contract-management/contract-management', 'industry', ({ demo }) => ({
  as: '王启明',
  space: demo.spaces.hengyue.space.id,
  act: phone => phone.getByRole('tab', { name: '运营合同' }).click().then(() => phone.getByRole('button', { name: / - 新能源/ }).click()),
  shows: '储能产业运营服务合约',
}))
testPage('pages/tools/sign-group/sign-group', backend => ({ ...inProject(backend), shows: '并网检测组' }))
testPage('pages/tools/sign-group/create-working-group', backend => ({
  ...inProject(backend),
  act: phone => tap(phone, '创建新的工作单元'),
  shows: '请完善您的工作单元名称',
}))
